/*
 * Compares the selection once a frame with that of the frame before to find presses elsewhere.
 */
#include "ui/focus/ExclusiveControl.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ExclusiveControl> registration;
}

void ExclusiveControl::EndOfFrame() {
    const Ref<Object> selected = Selection::Current();
    const Ref<Object> previous = std::exchange(_previous, selected);
    // Nothing is reported when nothing was selected before; `Holds(nullptr)` is false, so losing
    // the selection does count.
    if (previous && previous != selected && !Holds(selected.Get())) _onRequestClose.Emit();
}

bool ExclusiveControl::Holds(const Object* object) const {
    while (object && object != &GetObject()) object = object->Parent();
    return object != nullptr;
}

}  // namespace Zentile
