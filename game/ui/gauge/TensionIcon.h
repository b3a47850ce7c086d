#pragma once

#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// Sets the integer "State" of the animator beside it from 1 to 4, by a tension from 0 to 1
/// ("Ui/Gauges/TensionIcon.template"). No scene places it yet.
class TensionIcon final : public Engine::Component {
public:
    float Value() const { return _tension; }
    void SetValue(float tension);

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _animator = object.GetOrAdd<Engine::Animator>(); }
    void Start() override { SetValue(_tension); }

    int StateOf(float tension) const;

    Engine::Ref<Engine::Animator> _animator;
    float _tension = 0;
    /// The tensions at which the states 2, 3 and 4 begin.
    float _lowThreshold = 0.5f;
    float _middleThreshold = 0.8f;
    float _highThreshold = 0.9f;
};

}  // namespace Zentile
