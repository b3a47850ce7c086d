#pragma once

#include "ui/motion/AnimationSequenceController.h"

namespace Zentile {

/// Lets the animator beside it wait in a state while a child's sequence plays:
///
///     Reward: {call: {0: Activate Chest}, go: Done if Next}
///
/// No scene places it yet.
class SubanimationController final : public Engine::Component {
public:
    /// Plays the sequence on the active object of that name and fires `triggerLabel` at its end; at once when
    /// there is none. If the animator leaves its state first, the sequence is skipped instead.
    void Activate(std::string_view childName);

    void Describe(Engine::Fields& fields) override;
    bool Receive(std::string_view method, std::string_view argument) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Animator>(); }

    Engine::Task<> Run(Engine::Ref<AnimationSequenceController> child);
    Engine::Animator& GetAnimator() const { return *GetObject().Get<Engine::Animator>(); }

    std::string _triggerLabel = "Next";
};

}  // namespace Zentile
