#pragma once

#include "audio/effects/SoundEffectController.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"

namespace Zentile {

/// Shows one of the player's volume levels, and sets and saves it as the slider moves.
class VolumeSlider final : public Engine::Component {
public:
    enum class Kind { Background, SoundEffect };

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    int StoredLevel() const;
    void Store(int level);

    Kind _kind = Kind::Background;
    Engine::Ref<Engine::Slider> _slider;
    Engine::Ref<Engine::Text> _level;
    Engine::Ref<SoundEffectController> _sounds;
};

std::span<const Engine::EnumName<VolumeSlider::Kind>> NamesOf(VolumeSlider::Kind);

}  // namespace Zentile
