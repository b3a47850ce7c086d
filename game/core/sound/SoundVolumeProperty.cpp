/*
 * Keeps three volume levels, loads them from the local store at start, and passes two of them to
 * the mixer through a `VolumeConverter`. Changes go through `Reset`, which sets, applies and saves
 * in that order, so the mixer and the store both get the new levels. The music player's level is
 * stored but not sent to the mixer here.
 */
#include "core/sound/SoundVolumeProperty.h"

#include <cmath>

#include "core/sound/VolumeConverter.h"
#include "core/storage/LocalStore.h"
#include "core/util/Parser.h"
#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<SoundVolumeProperty> registration;

constexpr const char* kBackground = "background";
constexpr const char* kSoundEffect = "sound_effect";
constexpr const char* kMusicPlayer = "music_player";

}  // namespace

int SoundVolumeProperty::DefaultVolumeLevel() {
    // In single precision 0.7 of 10 is 7; in double precision it would fall just short.
    const float range = MaximumVolumeLevel() - MinimumVolumeLevel();
    return static_cast<int>(std::floor(Instance()->_defaultAndroidVolumeRatio * range));
}

bool SoundVolumeProperty::Reset(std::optional<int> background, std::optional<int> soundEffect,
                                std::optional<int> musicPlayer) {
    if (!IsAlive()) return false;
    SoundVolumeProperty& self = *Instance();
    self.SetLevels(background, soundEffect, musicPlayer);
    self.Apply();
    return self.Save();
}

void SoundVolumeProperty::Describe(Fields& fields) {
    fields.Optional("localPath", _localPath);
    fields.Required("volumeConverter", _volumeConverter);
    fields.Optional("minimumVolumeLevel", _minimumVolumeLevel);
    fields.Optional("maximumVolumeLevel", _maximumVolumeLevel);
    fields.Optional("defaultAndroidVolumeRatio", _defaultAndroidVolumeRatio);
}

// With the default bounds, level 10 gives (10 + 25) / 50 = 0.7. The range is 0 when both bounds
// are equal, as they are without an instance, and the check avoids dividing by it.
float SoundVolumeProperty::Normalized(int level) {
    const float minimum = MinimumVolumeLevel();
    const float range = MaximumVolumeLevel() - minimum;
    return range == 0 ? 0 : (level - minimum) / range;
}

void SoundVolumeProperty::Start() {
    // Loading must come first, since `Apply` reads the levels. An untouched level of 0 lies in the
    // middle of the default range and would set a volume of 0.5.
    Load();
    Apply();
}

void SoundVolumeProperty::Load() {
    const std::string text = Services::Get<LocalStore>().Load(_localPath);
    if (text.empty()) return SetLevels(DefaultVolumeLevel(), DefaultVolumeLevel(), DefaultVolumeLevel());

    const Json json = Json::Parse(text).value_or(Json());
    // Text that cannot be parsed becomes an empty `Json`. Without a usable parser the levels stay
    // as they are, and a key without a number leaves just its own level alone.
    if (const Parser levels = json) {
        SetLevels(levels.Int(kBackground), levels.Int(kSoundEffect), levels.Int(kMusicPlayer));
    }
}

void SoundVolumeProperty::SetLevels(std::optional<int> background, std::optional<int> soundEffect,
                                    std::optional<int> musicPlayer) {
    if (background) _backgroundVolume.Set(*background);
    if (soundEffect) _soundEffectVolume.Set(*soundEffect);
    if (musicPlayer) _musicPlayerVolume.Set(*musicPlayer);
}

bool SoundVolumeProperty::Save() const {
    // Writes all three levels under the keys that `Load` reads, so a `Reset` of one level keeps
    // the others in the store.
    const Json levels = JsonObject{{kBackground, _backgroundVolume.Get()},
                                   {kSoundEffect, _soundEffectVolume.Get()},
                                   {kMusicPlayer, _musicPlayerVolume.Get()}};
    return Services::Get<LocalStore>().Save(_localPath, levels.ToText());
}

void SoundVolumeProperty::Apply() const {
    _volumeConverter->SetBackgroundVolume(BackgroundVolume());
    _volumeConverter->SetSoundEffectVolume(SoundEffectVolume());
}

}  // namespace Zentile
