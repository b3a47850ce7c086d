/*
 * Replays an entrance through the animator on the same object. `AddNeeded` adds one if there is
 * none, because `Reset` uses it without a check.
 */
#include "ui/effect/ShowReset.h"

#include "engine/content/Registration.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ShowReset> registration;
}

void ShowReset::AddNeeded(Object& object) {
    object.GetOrAdd<Animator>();
}

void ShowReset::Reset() {
    GetObject().Get<Animator>()->SetTrigger("Reset");
}

}  // namespace Zentile
