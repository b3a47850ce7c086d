/*
 * Passes each drag callback straight on to its own stream, without asking whether the control is
 * interactable.
 */
#include "engine/controls/Draggable.h"

#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Draggable> registration;

}  // namespace

void Draggable::BeginDrag(const PointerEvent& event) {
    _onBeginDrag.Emit(event);
}

void Draggable::Drag(const PointerEvent& event) {
    _onDrag.Emit(event);
}

void Draggable::EndDrag(const PointerEvent& event) {
    _onEndDrag.Emit(event);
}

}  // namespace Engine
