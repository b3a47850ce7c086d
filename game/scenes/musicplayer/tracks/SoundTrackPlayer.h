#pragma once

#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "scenes/musicplayer/background/MusicSoundEngine.h"
#include "scenes/musicplayer/tracks/SoundAssetConfig.h"
#include "scenes/musicplayer/tracks/Track.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// The scene's one owner of the `MusicSoundEngine`, which lives from this component's waking to its end.
/// It asks the engine in every frame, and announces the current track and its position. Without the engine
/// every operation does nothing, and gives false, 0, -1 or none.
class SoundTrackPlayer final : public Engine::Component {
public:
    enum class IterationMode { Off = 0, All = 1, One = 2 };

    const SoundTracks& Playlist() const { return _playlist; }
    /// The valid ones among the tracks become the playlist, and nothing plays. When the engine holds just
    /// these already, nothing happens.
    void SetPlaylist(SoundTracks tracks);

    /// The current track, playing or paused.
    SoundTrack Played() const;
    /// The playlist in the order in which it is played, shuffled or not.
    SoundTracks PlayOrderQueue() const;
    /// The current track's position in `PlayOrderQueue`. Setting it plays the track there, which then leads a
    /// shuffled order, or pauses when there is none.
    int PlayedIndex() const;
    void SetPlayedIndex(int index);

    /// Emits the current track each time it is another than the one announced last.
    Engine::Stream<SoundTrack> OnChangeSound() const { return _onChangeSound.AsStream(); }
    Engine::Stream<SoundTracks> OnChangePlaylist() const { return _onChangePlaylist.AsStream(); }
    /// Emits the position in milliseconds: at subscription, then at each change.
    Engine::Stream<int> OnChangeTime() const { return _currentTime.Values(); }

    float Volume() const { return _soundManager ? _soundManager->GetVolume() : 0; }
    void SetVolume(float volume);

    bool IsPlaying() const { return _soundManager && _soundManager->IsPlaying(); }
    /// Resumes the current track, or else plays the first of the playlist.
    void Play();
    void Pause();
    void Advance();
    void Back();
    /// Seeks to that position of the current track, in milliseconds.
    void SetCurrentPosition(int position);
    int GetDuration() const { return _soundManager ? _soundManager->GetDuration() : 0; }

    /// Turns the repeat mode one step on: from `Off` to `All`, to `One`, and to `Off` again.
    void Repeat();
    void Shuffle(bool isShuffled);

    /// Stores plain audio as a track file. True when it was written.
    bool Encrypt(Engine::ByteView audio, const std::filesystem::path& file);

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

    SoundTrack Find(int identifier) const;
    void SendPlaylist();
    void NoteSkipTo(int identifier);
    void AnnounceNewTrack();

    Engine::Ref<Engine::Button> _repeatButton;
    Engine::Ref<Engine::Image> _repeatImage;
    std::shared_ptr<Engine::Sprite> _repeatOff;
    std::shared_ptr<Engine::Sprite> _repeatAll;
    std::shared_ptr<Engine::Sprite> _repeatOne;
    Engine::Ref<ButtonStateSwitch> _shuffleToggle;
    std::shared_ptr<SoundAssetConfig> _config;

    std::unique_ptr<MusicSoundEngine> _soundManager;
    SoundTracks _playlist;
    /// The id of the track that was announced last.
    int _previousMusic = -1;
    /// Whether the player has skipped to a track that is not announced yet.
    bool _hasSkipped = false;
    IterationMode _repeatMode = IterationMode::Off;
    Engine::ReactiveValue<int> _currentTime{*this, 0};
    Engine::Subject<SoundTrack> _onChangeSound{*this};
    Engine::Subject<SoundTracks> _onChangePlaylist{*this};
};

}  // namespace Zentile
