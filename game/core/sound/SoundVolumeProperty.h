#pragma once

#include <optional>

#include "core/resident/SingletonMonoBehaviour.h"
#include "engine/stream/ReactiveValue.h"

namespace Zentile {

class VolumeConverter;

/// The player's three volume levels, kept in the `LocalStore` and applied to the mixer. They are read when
/// the resident instance starts; until then, and without one, every level and volume is 0.
class SoundVolumeProperty final : public SingletonMonoBehaviour<SoundVolumeProperty> {
public:
    static int MinimumVolumeLevel() { return IsAlive() ? Instance()->_minimumVolumeLevel : 0; }
    static int MaximumVolumeLevel() { return IsAlive() ? Instance()->_maximumVolumeLevel : 0; }
    static int DefaultVolumeLevel();

    /// The level of the menu music, the previews and the songs in play.
    static int BackgroundVolumeLevel() { return Instance()->_backgroundVolume.Get(); }
    static int SoundEffectVolumeLevel() { return Instance()->_soundEffectVolume.Get(); }
    static int MusicPlayerVolumeLevel() { return Instance()->_musicPlayerVolume.Get(); }

    /// The levels' places in their range, from 0 to 1.
    static float BackgroundVolume() { return Normalized(BackgroundVolumeLevel()); }
    static float SoundEffectVolume() { return Normalized(SoundEffectVolumeLevel()); }
    static float MusicPlayerVolume() { return Normalized(MusicPlayerVolumeLevel()); }

    /// Sets the levels that are given, then applies and saves all three. With none it takes back whatever was
    /// only previewed on the mixer. False when they could not be saved, and so hold only until the game ends.
    static bool Reset(std::optional<int> background = {}, std::optional<int> soundEffect = {},
                      std::optional<int> musicPlayer = {});

    void Describe(Engine::Fields& fields) override;

private:
    static float Normalized(int level);

    void Start() override;
    void Load();
    void SetLevels(std::optional<int> background, std::optional<int> soundEffect,
                   std::optional<int> musicPlayer);
    bool Save() const;
    void Apply() const;

    std::string _localPath = "SoundVolume";
    std::shared_ptr<VolumeConverter> _volumeConverter;
    int _minimumVolumeLevel = -25;
    int _maximumVolumeLevel = 25;
    float _defaultAndroidVolumeRatio = 0.7f;
    Engine::ReactiveValue<int> _backgroundVolume{*this};
    Engine::ReactiveValue<int> _soundEffectVolume{*this};
    Engine::ReactiveValue<int> _musicPlayerVolume{*this};
};

}  // namespace Zentile
