/*
 * Hides an object through its canvas group where that will hold, and by deactivating it otherwise.
 * The overload for objects picks the way; the one for groups sets the alpha and leaves touches to
 * `SetInteractable`.
 */
#include "core/view/CanvasGroupExtension.h"

#include "engine/motion/animator/Animator.h"

using namespace Engine;

namespace Zentile::CanvasGroupExtension {

void SetInteractable(const Ref<Group>& group, bool status) {
    group->SetInteractable(status);
    group->SetTakesTouches(status);
}

void SetVisible(const Ref<Group>& group, bool status) {
    group->SetAlpha(status ? 1 : 0);
    SetInteractable(group, status);
}

void SetVisible(const Ref<Object>& object, bool status) {
    if (const Ref<Group> group = object->Get<Group>(); group && !object->Get<Animator>()) {
        SetVisible(group, status);
    } else {
        // The group's alpha is left as it stands.
        object->SetActive(status);
    }
}

}  // namespace Zentile::CanvasGroupExtension
