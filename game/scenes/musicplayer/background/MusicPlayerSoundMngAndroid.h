#pragma once

#include <unordered_map>

#include "scenes/musicplayer/background/BackgroundPlayer.h"
#include "scenes/musicplayer/background/MusicSoundEngine.h"

namespace Zentile {

/// The `MusicSoundEngine` over a `BackgroundPlayer`, on every platform. It translates between the game's
/// track ids and the player's paths.
class MusicPlayerSoundMngAndroid final : public MusicSoundEngine {
public:
    void Init() override;
    void Term() override;
    void ResetPlayList() override { SetPlayList({}); }
    void SetPlayList(std::vector<SoundRecord> sounds) override;
    void SetVolume(float vol) override;
    float GetVolume() const override { return _player->Volume(); }
    void Play(int identifier) override;
    void Pause() override { _player->Pause(); }
    int ForwardMusic() override { return Skip(1); }
    int BackMusic() override { return Skip(-1); }
    bool IsPlaying() const override { return _player->IsPlayRequested(); }
    int GetDuration() const override { return _player->Duration(); }
    int GetCurrentPosition() const override { return _player->Position(); }
    void SetCurrentPosition(int msec) override { _player->Seek(msec); }
    void SetRepeatType(int repeatType) override;
    void SetShuffleMode(bool enable) override { _player->SetShuffleMode(enable); }
    std::vector<int> GetPlayOrder() const override;
    int GetCurrentMusic() const override { return IdentifierOf(_player->CurrentPath()); }
    bool Encrypt(Engine::ByteView data, const std::string& filePath) override;
    bool IsSamePlayList(const std::vector<int>& identifiers) const override;
    std::string GetDebugInfo() const override;

    /// Blocks until the player's thread has caught up: for a caller that turns the clock itself.
    void WaitUntilIdle() const { _player->WaitUntilIdle(); }

private:
    int IdentifierOf(const std::string& path) const;
    int Skip(int direction);
    void CountLoadAsWork() const;

    std::shared_ptr<Background::BackgroundPlayer> _player;
    std::vector<SoundRecord> _playList;
    /// The first record's id for each path, so that a frame's look-up does not grow with the playlist.
    std::unordered_map<std::string, int> _identifiers;
};

}  // namespace Zentile
