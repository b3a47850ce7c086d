#pragma once

#include "engine/motion/animator/Animator.h"
#include "ui/text/NumberSpriteInteger.h"

namespace Zentile {

/// The combo of a play ("Play/Combo.template"). It shows from `threshold` on, unless the player has switched
/// it off, and jumps at each step.
class ComboCounter final : public Engine::Component {
public:
    /// The combo that the digits show now.
    int Combo() const { return _counter->Value(); }
    /// Shows a new combo. One that comes while the last one is breaking waits for the end of that animation.
    void SetCombo(int value);

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _animator = object.GetOrAdd<Engine::Animator>(); }
    void Start() override;

    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<NumberSpriteInteger> _counter;
    int _threshold = 5;
    /// The latest combo.
    int _cache = 0;
};

}  // namespace Zentile
