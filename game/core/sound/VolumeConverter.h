#pragma once

#include "engine/content/Asset.h"

namespace Zentile {

/// A data asset that sets and reads the mixer's two buses as volumes from 0 to 1.
class VolumeConverter final : public Engine::Asset {
public:
    /// `Convert` turns a volume into decibels, from `AttenuationCapacity` to 0, and `Revert` turns them back.
    /// Each halving of the volume takes 20 dB, so the scale falls more steeply than the amplitude would, and
    /// ends at a sixteenth.
    float Convert(float normalized) const;
    float Revert(float attenation) const;

    /// The volumes of the two buses; 0 when the mixer has no bus of the name that the asset gives.
    float BackgroundVolume() const { return Read(_backgoundLabel); }
    void SetBackgroundVolume(float volume) const { Write(_backgoundLabel, volume); }
    float SoundEffectVolume() const { return Read(_soundEffectLabel); }
    void SetSoundEffectVolume(float volume) const { Write(_soundEffectLabel, volume); }

    void Describe(Engine::Fields& fields) override;

    /// The decibels that stand for silence.
    float AttenuationCapacity = -80;

private:
    float Read(const std::string& bus) const;
    void Write(const std::string& bus, float volume) const;

    std::string _backgoundLabel = "BGM";
    std::string _soundEffectLabel = "SE";
};

}  // namespace Zentile
