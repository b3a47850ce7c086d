/*
 * Shows or hides an object by whichever means it has, and remembers the value last asked for.
 */
#include "ui/effect/VisibleStatusControl.h"

#include "engine/content/Registration.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<VisibleStatusControl> registration;
}

void VisibleStatusControl::Describe(Fields& fields) {
    // This sets only the remembered flag. Nothing is shown or hidden until `SetVisible` is called.
    fields.Optional("isVisible", _isVisible);
}

void VisibleStatusControl::SetVisible(bool visible) {
    // With an animator the object is not deactivated here, so that the hiding motion can play.
    if (const Ref<Animator> animator = GetObject().Get<Animator>()) {
        animator->SetBool("Play", visible);
    } else {
        GetObject().SetActive(visible);
    }
    _isVisible = visible;
}

}  // namespace Zentile
