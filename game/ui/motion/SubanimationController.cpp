/*
 * Answers an `Activate` call by playing a child's sequence and setting the animator's trigger at
 * its end. The wait belongs to the state in which it began.
 */
#include "ui/motion/SubanimationController.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SubanimationController> registration;
}

void SubanimationController::Describe(Fields& fields) {
    fields.Optional("triggerLabel", _triggerLabel);
}

bool SubanimationController::Receive(std::string_view method, std::string_view argument) {
    if (method != "Activate") return false;
    Activate(argument);
    return true;
}

void SubanimationController::Activate(std::string_view childName) {
    for (const auto& child : GetObject().GetAllInTree<AnimationSequenceController>()) {
        if (child->GetObject().Name() != childName) continue;
        Run(child);
        return;
    }
    GetAnimator().SetTrigger(_triggerLabel);
}

Task<> SubanimationController::Run(Ref<AnimationSequenceController> child) {
    const std::string beginState(GetAnimator().CurrentState());
    // Lives as long as this coroutine, so it can stop the child only during the wait.
    const Subscription cutShort = GetAnimator().OnLeft(beginState).Subscribe([child] { child->Stop(); });
    co_await child->Execute();
    // Stopping the child ends the wait as well, so the state decides whether the trigger is still
    // due.
    if (GetAnimator().CurrentState() == beginState) GetAnimator().SetTrigger(_triggerLabel);
}

}  // namespace Zentile
