/*
 * Plays a playlist with a thread of its own. Commands change the state under the mutex, then
 * `Proceed` starts the loaded track if it may and rings the doorbell; the audio thread rings the
 * same bell at a track's end. `Run` wakes at the ring, moves on from an ended track, and reads,
 * deciphers and decodes the current one if its sound is missing. The mutex is free during that
 * load, so a command can make the result worthless, which the cancel token tells.
 */
#include "scenes/musicplayer/background/BackgroundPlayer.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/sound/pcm/Vorbis.h"

namespace Zentile::Background {
namespace {

using namespace Engine;

int Milliseconds(double seconds) {
    return static_cast<int>(seconds * 1000);
}

Result<Pcm> Decode(ByteView file, const StorageCipher& cipher, const CancelToken& token) {
    const Result<Bytes> vorbis = cipher.Decipher(file);
    if (!vorbis) return vorbis.Why();
    return DecodeVorbis(*vorbis, token);
}

}  // namespace

// `_thread` is the last member, so all that `Run` touches exists before it starts.
BackgroundPlayer::BackgroundPlayer(SoundOutput& output, StorageCipher cipher)
    : _cipher(std::move(cipher)), _output(std::in_place, output, _work), _thread([this] { Run(); }) {}

// The thread is joined with the mutex free, since it needs the mutex to see `_isClosing`. The
// output goes only after that, since the thread uses it. A second call, such as the destructor's,
// returns at once.
void BackgroundPlayer::Close() {
    if (!_thread.joinable()) return;
    {
        const Lock lock(_mutex);
        _isClosing = true;
        _load.request_stop();
    }
    _caughtUp.notify_all();
    _work.Ring();
    _thread.join();
    _output.reset();
}

// Forgetting the failure and ringing lets a current track that was broken load again. One that is
// already loaded keeps its old sound.
bool BackgroundPlayer::Store(ByteView vorbis, const std::string& path) {
    if (const Result<> written = Files::Write(path, _cipher.Encipher(vorbis)); !written) {
        Log::Warning("A track cannot be stored: {}", written.Why().message);
        return false;
    }
    const Lock lock(_mutex);
    _broken.erase(path);
    Proceed();
    return true;
}

// Commands

void BackgroundPlayer::SetPlayList(std::vector<std::string> paths) {
    const Lock lock(_mutex);
    _isPlayRequested = false;
    MakeCurrent(std::nullopt);
    _paths = std::move(paths);
    _order.Reset(static_cast<int>(_paths.size()));
}

bool BackgroundPlayer::Play(const std::string& path) {
    const Lock lock(_mutex);
    const auto found = std::ranges::find(_paths, path);
    if (found == _paths.end()) return false;
    const int track = static_cast<int>(found - _paths.begin());
    _broken.erase(path);
    _isPlayRequested = true;
    _order.LeadWith(track);
    MakeCurrent(track);
    return true;
}

void BackgroundPlayer::Resume() {
    const Lock lock(_mutex);
    if (!_order.current) return;
    _broken.erase(CurrentPathLocked());
    _isPlayRequested = true;
    Proceed();
}

void BackgroundPlayer::Pause() {
    const Lock lock(_mutex);
    _isPlayRequested = false;
    // The position must be read before `MoveTo` stops the voice. Without a voice `_restSeconds`
    // already holds it.
    if (_output->HasTrack()) MoveTo(_output->MixedSeconds());
}

void BackgroundPlayer::Skip(int direction) {
    const Lock lock(_mutex);
    if (!_order.current) return;
    // With three tracks and repeat off, 1 from position 2 finds no neighbour and changes nothing,
    // while -1 from position 0 falls back to the current track, which begins again.
    const std::optional<int> neighbour = _order.Beside(*_order.current, direction);
    if (!neighbour && direction > 0) return;
    const int track = neighbour.value_or(*_order.current);
    _broken.erase(_paths[track]);
    MakeCurrent(track);
}

void BackgroundPlayer::Seek(int milliseconds) {
    const Lock lock(_mutex);
    if (_order.current) MoveTo(std::max(0, milliseconds) / 1000.0);
}

void BackgroundPlayer::SetRepeatMode(RepeatMode mode) {
    const Lock lock(_mutex);
    _order.repeat = mode;
}

void BackgroundPlayer::SetShuffleMode(bool isShuffled) {
    const Lock lock(_mutex);
    _order.SetShuffled(isShuffled);
}

void BackgroundPlayer::MakeCurrent(std::optional<int> track) {
    // The same track keeps its sound, or its load under way, and only goes back to the beginning.
    if (track != _order.current) {
        _track = nullptr;
        _load.request_stop();
    }
    _order.current = track;
    MoveTo(0);
}

void BackgroundPlayer::MoveTo(double seconds) {
    _output->Stop();
    // Until the track is loaded its length is unknown, so the second is kept unclamped;
    // `LoadCurrent` passes it through here again.
    _restSeconds = _track ? std::min(seconds, _track->Seconds()) : seconds;
    Proceed();
}

void BackgroundPlayer::Proceed() {
    if (_isPlayRequested && _track && !_output->HasTrack()) _output->Play(_track, _restSeconds);
    _work.Ring();
}

// Questions

bool BackgroundPlayer::IsPlayRequested() const {
    const Lock lock(_mutex);
    return _isPlayRequested;
}

std::string BackgroundPlayer::CurrentPath() const {
    const Lock lock(_mutex);
    return _order.current ? CurrentPathLocked() : std::string();
}

std::vector<std::string> BackgroundPlayer::OrderedPaths() const {
    const Lock lock(_mutex);
    std::vector<std::string> paths;
    for (const int track : _order.Tracks()) paths.push_back(_paths[track]);
    return paths;
}

int BackgroundPlayer::Position() const {
    const Lock lock(_mutex);
    return Milliseconds(_output->HasTrack() ? _output->HeardSeconds() : _restSeconds);
}

int BackgroundPlayer::Duration() const {
    const Lock lock(_mutex);
    return _track ? Milliseconds(_track->Seconds()) : 0;
}

BackgroundPlayer::Status BackgroundPlayer::GetStatus() const {
    const Lock lock(_mutex);
    return {.request = _isPlayRequested ? "Play" : "Pause",
            .sound = _track ? "Ready" : "Empty",
            .loadingTrack = NeedsLoad() ? *_order.current : -1,
            .orderPosition = _order.CurrentPosition()};
}

void BackgroundPlayer::WaitUntilIdle() const {
    Lock lock(_mutex);
    // `_isClosing` is tested first, because `_output` is empty after `Close`.
    _caughtUp.wait(lock, [this] { return _isClosing || (!NeedsLoad() && !_output->HasEnded()); });
}

// Its thread

void BackgroundPlayer::Run() {
    while (true) {
        _work.Wait();
        Lock lock(_mutex);
        if (_isClosing) return;
        if (_output->HasEnded()) MoveOnAtEnd();
        // One load for each ring is enough: whatever makes another track current, here or in a
        // command, rings again, so the next `Wait` returns at once.
        if (NeedsLoad()) LoadCurrent(lock);
        _caughtUp.notify_all();
    }
}

void BackgroundPlayer::LoadCurrent(Lock& lock) {
    // A copy, since `SetPlayList` may replace `_paths` while the mutex is free.
    const std::string path = CurrentPathLocked();
    _load = {};
    const CancelToken token = _load.get_token();
    lock.unlock();
    Result<Pcm> track = Load(path, token);
    lock.lock();

    // The current track has changed or the player is closing, so even a good result is dropped.
    if (token.stop_requested()) return;
    if (!track) {
        Log::Warning("The track {} cannot be played: {}", path, track.Why().message);
        _broken.insert(path);
        return PassOverCurrent();
    }
    _track = std::make_shared<const Pcm>(*std::move(track));
    MoveTo(_restSeconds);
}

Result<Pcm> BackgroundPlayer::Load(const std::string& path, const CancelToken& token) const {
    const Result<Bytes> file = Files::Read(path);
    if (!file) return file.Why();
    Result<Pcm> track = Decode(*file, _cipher, token);
    // A cancelled load tells nothing about the file.
    std::error_code staysThen;
    if (!track && !token.stop_requested()) std::filesystem::remove(path, staysThen);
    return track;
}

void BackgroundPlayer::MoveOnAtEnd() {
    if (_order.repeat == RepeatMode::One) {
        MoveTo(0);
    } else {
        PassOverCurrent();
    }
}

/// Goes on to the next track that is not known to be broken. Without one it stops where it is.
void BackgroundPlayer::PassOverCurrent() {
    // The last step comes round to the current track itself, so a list of one track repeats with
    // repeat on. With repeat off, positions past the end give nothing.
    for (int steps = 1; steps <= std::ssize(_paths); ++steps) {
        const std::optional<int> next = _order.Beside(*_order.current, steps);
        if (next && !_broken.contains(_paths[*next])) return MakeCurrent(next);
    }
    _isPlayRequested = false;
    MoveTo(0);
}

}  // namespace Zentile::Background
