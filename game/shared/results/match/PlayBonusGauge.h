#pragma once

#include "engine/controls/Slider.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// The gauge that the players of a match fill together towards the next bonus. Each of its parts may be
/// missing.
class PlayBonusGauge final : public Engine::Component {
public:
    /// The progress towards the next bonus, from 0 to 1.
    float Progress() const { return _progress; }
    void SetProgress(float progress);

    /// The gauge's effect runs during the song.
    void PlayGaugeEffect() { _effectAnimator->SetBool("Play", true); }
    void StopGaugeEffect() { _effectAnimator->SetBool("Play", false); }
    /// The bonus effect runs once a bonus has been gained.
    void PlayBonusEffect() { _bonusEffectAnimator->SetBool("Play", true); }
    void StopBonusEffect() { _bonusEffectAnimator->SetBool("Play", false); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetProgress(_progress); }

    float _progress = 0;
    Engine::Ref<Engine::Slider> _gauge;
    Engine::Ref<Engine::Animator> _effectAnimator;
    Engine::Ref<Engine::Animator> _bonusEffectAnimator;
};

}  // namespace Zentile
