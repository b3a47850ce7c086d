/*
 * Holds one selected object: a press climbs the parents to the nearest object that takes
 * selection, and a change tells the components of the old object first, then those of the new one.
 */
#include "engine/input/Selection.h"

#include "engine/input/Handlers.h"
#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

bool TakesSelection(Object& object) {
    bool takes = false;
    // One willing component is enough, and an object without any `SelectionTarget` takes nothing.
    Handlers::Each<SelectionTarget>(object,
                                    [&](const SelectionTarget& target) { takes |= target.TakesSelection(); });
    return takes;
}

}  // namespace

Ref<Object> Selection::Current() {
    return Services::State<Selection>()._selected;
}

void Selection::Select(const Ref<Object>& object) {
    Ref<Object>& selected = Services::State<Selection>()._selected;
    if (selected == object) return;
    // The new object is stored before the old one is told, so a handler that asks `Current`
    // already gets the new one.
    Handlers::Each<SelectionTarget>(std::exchange(selected, object),
                                    std::mem_fn(&SelectionTarget::Deselected));
    // The object that was deselected may have answered by selecting a third.
    if (selected == object) Handlers::Each<SelectionTarget>(object, std::mem_fn(&SelectionTarget::Selected));
}

void Selection::SelectFrom(Object* object) {
    while (object && !TakesSelection(*object)) object = object->Parent();
    Select(object);
}

}  // namespace Engine
