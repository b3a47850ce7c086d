#pragma once

#include "core/chart/Judgement.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// What answers a judgement on one panel.
class JudgeEffectView final : public Engine::Component {
public:
    void SetAnimation(std::shared_ptr<Engine::AnimatorController> controller) {
        _animator->SetController(std::move(controller));
    }

    /// Plays "Perfect", "Great", "Good", "Bad" or, for a miss, "Timeout" from its beginning. `None` changes
    /// nothing.
    void Show(Judgement judgement);

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;

    Engine::Ref<Engine::Animator> _animator;
};

}  // namespace Zentile
