#pragma once

#include <string>
#include <vector>

#include "engine/sound/SoundClip.h"

namespace Zentile {

struct SoundEffectClip {
    void Describe(Engine::Fields& fields);

    std::string Label;
    std::shared_ptr<Engine::SoundClip> Source;
    /// The volume at which the sound is played, from 0 to 1.
    float Volume = 1;
};

/// A data asset: the sounds that a `SoundEffectController` knows by label.
class SoundEffectTrack final : public Engine::Asset {
public:
    const std::vector<SoundEffectClip>& SoundEffects() const { return _soundEffects; }
    /// The first sound with exactly that label; null when there is none.
    const SoundEffectClip* Get(std::string_view label) const;
    /// The sound at that index; null outside the list.
    const SoundEffectClip* Get(int index) const;

    void Describe(Engine::Fields& fields) override;

private:
    std::vector<SoundEffectClip> _soundEffects;
};

}  // namespace Zentile
