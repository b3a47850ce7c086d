#pragma once

#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// The flash on one panel that tells whether an edit there was taken.
class LaneEditStatusEffect final : public Engine::Component {
public:
    /// Plays the flash of a taken edit (true) or a refused one (false), and cuts the other off.
    void Play(bool status);

    void Describe(Engine::Fields& fields) override;

private:
    /// Each of the two animators has the trigger "Play" and the state "Idle".
    Engine::Ref<Engine::Animator> _validStatusEffect;
    Engine::Ref<Engine::Animator> _invalidStatusEffect;
};

}  // namespace Zentile
