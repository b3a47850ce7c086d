/*
 * Translates the game's track ids into the paths that `BackgroundPlayer` works with, and back. The
 * playlist is kept here as records and handed on as paths, so `SetPlayList` must replace both
 * together. `Play` and `Skip` also start a worker that waits for the player's thread, so that the
 * load counts as work.
 */
#include "scenes/musicplayer/background/MusicPlayerSoundMngAndroid.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/lifetime/Services.h"
#include "engine/task/Workers.h"

namespace Zentile {

using namespace Engine;
using Background::BackgroundPlayer;
using Background::RepeatMode;

void MusicPlayerSoundMngAndroid::Init() {
    // The player is shared with the workers of `CountLoadAsWork`, which may outlast `Term`.
    _player = std::make_shared<BackgroundPlayer>(Services::Get<SoundOutput>(), StorageCipher::Configured());
}

void MusicPlayerSoundMngAndroid::Term() {
    // A worker may hold the player a little longer.
    std::exchange(_player, nullptr)->Close();
}

void MusicPlayerSoundMngAndroid::SetPlayList(std::vector<SoundRecord> sounds) {
    _playList = std::move(sounds);
    _identifiers.clear();
    std::vector<std::string> paths;
    for (const SoundRecord& sound : _playList) {
        // `try_emplace` keeps the first id when a path occurs twice, which matches the player's
        // search, as that finds the first place too.
        _identifiers.try_emplace(sound.DataPath, sound.Identifier);
        paths.push_back(sound.DataPath);
    }
    _player->SetPlayList(std::move(paths));
}

void MusicPlayerSoundMngAndroid::SetVolume(float vol) {
    _player->SetVolume(std::clamp(vol, 0.0f, 1.0f));
}

void MusicPlayerSoundMngAndroid::Play(int identifier) {
    const auto sound = std::ranges::find(_playList, identifier, &SoundRecord::Identifier);
    // Ids are above 0, so `Play(-1)` finds no record and resumes the current track.
    if (sound == _playList.end() || !_player->Play(sound->DataPath)) _player->Resume();
    CountLoadAsWork();
}

int MusicPlayerSoundMngAndroid::Skip(int direction) {
    _player->Skip(direction);
    CountLoadAsWork();
    return GetCurrentMusic();
}

void MusicPlayerSoundMngAndroid::SetRepeatType(int repeatType) {
    constexpr int kAll = 1, kOne = 2;
    if (repeatType == kAll) return _player->SetRepeatMode(RepeatMode::All);
    // Any number other than 1 or 2 turns repeat off.
    _player->SetRepeatMode(repeatType == kOne ? RepeatMode::One : RepeatMode::Off);
}

std::vector<int> MusicPlayerSoundMngAndroid::GetPlayOrder() const {
    std::vector<int> order;
    for (const std::string& path : _player->OrderedPaths()) order.push_back(IdentifierOf(path));
    return order;
}

bool MusicPlayerSoundMngAndroid::Encrypt(ByteView data, const std::string& filePath) {
    return _player->Store(data, filePath);
}

bool MusicPlayerSoundMngAndroid::IsSamePlayList(const std::vector<int>& identifiers) const {
    // Lists of different lengths are unequal, so a mere beginning of the playlist does not match.
    return std::ranges::equal(identifiers, _playList, {}, {}, &SoundRecord::Identifier);
}

std::string MusicPlayerSoundMngAndroid::GetDebugInfo() const {
    const BackgroundPlayer::Status status = _player->GetStatus();
    return fmt::format(
        "GetMusicPlayerStatus = {}\nchangeTargetIndex = {}\nGetExoPlayerStatus = {}\nCurrentPlayOrderIndex = "
        "{}",
        status.request, status.loadingTrack, status.sound, status.orderPosition);
}

int MusicPlayerSoundMngAndroid::IdentifierOf(const std::string& path) const {
    const auto found = _identifiers.find(path);
    return found == _identifiers.end() ? -1 : found->second;
}

/// A run without a window holds its clock while workers are busy, and knows nothing of the player's thread.
void MusicPlayerSoundMngAndroid::CountLoadAsWork() const {
    // The worker holds its own reference, so the player outlives the wait. `Close` ends the wait
    // too.
    Workers::Run([player = _player] { player->WaitUntilIdle(); });
}

}  // namespace Zentile
