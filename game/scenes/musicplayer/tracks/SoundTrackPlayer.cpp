/*
 * Connects the scene to the sound engine, which knows tracks by identifier and moves through them
 * by itself. This class keeps the records of the playlist, sends the engine what it needs, and
 * translates identifiers back into records. Update compares the engine's current track with the
 * one last announced and tells subscribers about a change. The engine lives from Wake to
 * Destroyed, so public calls check for it first.
 */
#include "scenes/musicplayer/tracks/SoundTrackPlayer.h"

#include "core/sound/SoundVolumeProperty.h"
#include "core/util/Debug.h"
#include "engine/canvas/Sprite.h"
#include "engine/content/Registration.h"
#include "scenes/musicplayer/background/MusicPlayerSoundMngAndroid.h"

namespace Zentile {
namespace {

using namespace Engine;
using IdentifiableExtend::IsValid;

const Registration<SoundTrackPlayer> registration;

/// To `MusicSoundEngine::Play`, the id of no track means the current one.
constexpr int kResume = -1;

// Reads through each pointer, so the list must hold no null. SetPlaylist removes invalid tracks
// before it gets here.
std::vector<int> IdentifiersOf(const SoundTracks& tracks) {
    std::vector<int> identifiers;
    for (const SoundTrack& track : tracks) identifiers.push_back(track->Identifier);
    return identifiers;
}

}  // namespace

void SoundTrackPlayer::Describe(Fields& fields) {
    fields.Optional("repeatButton", _repeatButton);
    fields.Optional("repeatImage", _repeatImage);
    fields.Optional("repeatOff", _repeatOff);
    fields.Optional("repeatAll", _repeatAll);
    fields.Optional("repeatOne", _repeatOne);
    fields.Optional("shuffleToggle", _shuffleToggle);
    fields.Required("config", _config);
}

void SoundTrackPlayer::Wake() {
    _soundManager = std::make_unique<MusicPlayerSoundMngAndroid>();
    _soundManager->Init();
}

void SoundTrackPlayer::Start() {
    _repeatButton->OnClick().Subscribe(*this, [this] { Repeat(); });
    // The click carries the opposite of the wanted mode: a state of false turns shuffling on.
    _shuffleToggle->OnClick().Subscribe(
        *this, [this](const TwoFacedButton::Click& click) { Shuffle(!click.state); });
}

void SoundTrackPlayer::Update() {
    // A new track is announced before its time is set, so listeners do not get the new position
    // while they still show the old track.
    if (_soundManager && _soundManager->GetCurrentMusic() != _previousMusic) AnnounceNewTrack();
    if (_soundManager) _currentTime.Set(_soundManager->GetCurrentPosition());
}

void SoundTrackPlayer::Destroyed() {
    // The member is emptied before Term runs, so a call that comes in meanwhile finds no engine.
    if (_soundManager) std::exchange(_soundManager, nullptr)->Term();
    if (SoundVolumeProperty::IsAlive()) SoundVolumeProperty::Reset();
}

void SoundTrackPlayer::AnnounceNewTrack() {
    const SoundTrack played = Played();
    // A current track outside the playlist is not announced. The stored identifier stays as it
    // was, so the next frame looks again.
    if (!played || played->Identifier == _previousMusic) return;
    _previousMusic = played->Identifier;
    // A skip during a pause has made the track current without starting it. But a list that ran out while no
    // frame ran has stopped on its last track, and must stay silent.
    if (std::exchange(_hasSkipped, false)) Play();
    _onChangeSound.Emit(played);
}

void SoundTrackPlayer::SetPlaylist(SoundTracks tracks) {
    std::erase_if(tracks, [](const SoundTrack& track) { return !IsValid(track); });
    if (!_soundManager) return Debug::Log("[Music Player] No engine for a playlist of {0}", tracks.size());
    // The same identifiers in the engine's list mean no change: the music runs on and no event is
    // sent.
    if (_soundManager->IsSamePlayList(IdentifiersOf(tracks)))
        return Debug::Log("[Music Player] Current PlayList is same as {0})", tracks.size());

    Debug::Log("[Music Player] Change Playlist ({0})", tracks.size());
    _playlist = std::move(tracks);
    SendPlaylist();
    _onChangePlaylist.Emit(_playlist);
}

// Relies on its callers to have checked that the engine exists.
void SoundTrackPlayer::SendPlaylist() {
    std::vector<SoundRecord> records;
    for (const SoundTrack& track : _playlist)
        records.push_back(
            {track->Identifier, track->Title, track->Artists, _config->Resolve(track->DataPath)});
    _soundManager->SetPlayList(std::move(records));
}

SoundTrack SoundTrackPlayer::Find(int identifier) const {
    // Searches from the front, so the cost grows with the track's place in the list. Of two
    // entries with one identifier, the first is found.
    const auto found = std::ranges::find(_playlist, identifier, &SoundSpecification::Identifier);
    return found == _playlist.end() ? nullptr : *found;
}

SoundTrack SoundTrackPlayer::Played() const {
    return _soundManager ? Find(_soundManager->GetCurrentMusic()) : nullptr;
}

SoundTracks SoundTrackPlayer::PlayOrderQueue() const {
    if (!_soundManager) return {};
    const std::vector<int> order = _soundManager->GetPlayOrder();
    Debug::Log("[Music Player] Play Order Queue count = {0}", order.size());
    SoundTracks queue;
    for (std::size_t position = 0; position < order.size(); ++position) {
        Debug::Log("[Music Player] Order Queue [no.{0} {1}]", position, order[position]);
        // Identifiers without a record are left out, so the queue can be shorter than the engine's
        // order.
        if (SoundTrack track = Find(order[position])) queue.push_back(std::move(track));
    }
    return queue;
}

// The position in the play order, not in the playlist. With the order 3, 1, 2 and track 1 playing,
// it is 1.
int SoundTrackPlayer::PlayedIndex() const {
    if (!_soundManager) return -1;
    const std::vector<int> order = _soundManager->GetPlayOrder();
    const auto found = std::ranges::find(order, _soundManager->GetCurrentMusic());
    return found == order.end() ? -1 : static_cast<int>(found - order.begin());
}

void SoundTrackPlayer::SetPlayedIndex(int index) {
    if (!_soundManager) return;
    const std::vector<int> order = _soundManager->GetPlayOrder();
    Debug::Log("[Music Player] Play Order Queue count = {0}", order.size());
    // An index outside the order becomes 0, which is no track and leads to the pause below. With
    // three tracks, index 3 does so.
    const int identifier = index >= 0 && index < std::ssize(order) ? order[index] : 0;
    if (identifier > 0) return _soundManager->Play(identifier);
    Debug::LogWarning("[Music Player] The play order has no position {0}", index);
    _soundManager->Pause();
}

void SoundTrackPlayer::Play() {
    if (_playlist.empty() || !_soundManager) return;
    const SoundTrack played = Played();
    // Taken before the list may be sent again, so the current track is kept. Without one, the
    // first of the playlist starts.
    int identifier = (played ? played : _playlist.front())->Identifier;
    // An engine that holds another list gets this one and starts by identifier. With the right
    // list, a playing track is left alone and a paused one resumes where it stood.
    if (!_soundManager->IsSamePlayList(IdentifiersOf(_playlist))) {
        SendPlaylist();
    } else if (played) {
        if (_soundManager->IsPlaying()) return;
        identifier = kResume;
    }
    _soundManager->Play(identifier);
}

void SoundTrackPlayer::Pause() {
    if (_soundManager) _soundManager->Pause();
}

void SoundTrackPlayer::Advance() {
    if (_soundManager) NoteSkipTo(_soundManager->ForwardMusic());
}

void SoundTrackPlayer::Back() {
    if (_soundManager) NoteSkipTo(_soundManager->BackMusic());
}

void SoundTrackPlayer::NoteSkipTo(int identifier) {
    // A skip that lands on the same track, as in a list of one, is not noted. Update would see no
    // change to use the note up, and it would wrongly start a later track.
    _hasSkipped = identifier != _previousMusic;
}

void SoundTrackPlayer::SetCurrentPosition(int position) {
    if (_soundManager) _soundManager->SetCurrentPosition(position);
}

void SoundTrackPlayer::SetVolume(float volume) {
    if (_soundManager) _soundManager->SetVolume(volume);
}

void SoundTrackPlayer::Repeat() {
    const std::array sprites{_repeatOff, _repeatAll, _repeatOne};
    // Steps through 0, 1, 2 and back: from 2, (2 + 1) % 3 is 0. The sprites must stand in the
    // order of IterationMode, as the same number picks the image and goes to the engine.
    const int mode = (static_cast<int>(_repeatMode) + 1) % static_cast<int>(sprites.size());
    _repeatImage->SetSprite(sprites[mode]);
    _repeatMode = static_cast<IterationMode>(mode);
    if (_soundManager) _soundManager->SetRepeatType(mode);
}

void SoundTrackPlayer::Shuffle(bool isShuffled) {
    if (_soundManager) _soundManager->SetShuffleMode(isShuffled);
}

// Gives false without an engine as well as on failure, and DownloadPublisher then keeps the
// bundle.
bool SoundTrackPlayer::Encrypt(ByteView audio, const std::filesystem::path& file) {
    return _soundManager && _soundManager->Encrypt(audio, file);
}

}  // namespace Zentile
