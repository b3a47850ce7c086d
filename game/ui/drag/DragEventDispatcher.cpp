#include "ui/drag/DragEventDispatcher.h"

#include "core/view/FindInterface.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<DragEventDispatcher> registration;
}

void DragEventDispatcher::Describe(Fields& fields) {
    fields.Optional("isValid", _isValid);
}

void DragEventDispatcher::HandOn(Callback callback, const PointerEvent& event) const {
    if (!_isValid) return;
    FindInterface::DispatchEventToParenet<DragHandler>(
        GetObject(), [&](DragHandler& handler) { (handler.*callback)(event); });
}

}  // namespace Zentile
