#pragma once

#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// Turns an effect on and off, which is a bool of the animator beside it.
class EffectSwitch final : public Engine::Component {
public:
    bool IsActive() const { return GetObject().Get<Engine::Animator>()->GetBool(_parameterLabel); }
    void SetActive(bool active) { GetObject().Get<Engine::Animator>()->SetBool(_parameterLabel, active); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Animator>(); }

    std::string _parameterLabel = "Play";
};

}  // namespace Zentile
