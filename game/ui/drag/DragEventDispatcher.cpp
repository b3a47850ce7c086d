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

void DragEventDispatcher::BeginDrag(const PointerEvent& event) {
    _contacts.insert(event.contact);
    HandOn(&DragHandler::BeginDrag, event);
}

void DragEventDispatcher::EndDrag(const PointerEvent& event) {
    _contacts.erase(event.contact);
    HandOn(&DragHandler::EndDrag, event);
}

void DragEventDispatcher::Disabled() {
    // A card may scroll out of its list under the finger. The end of that drag would never arrive.
    for (const ContactId contact : std::exchange(_contacts, {}))
        HandOn(&DragHandler::EndDrag, {.contact = contact});
}

void DragEventDispatcher::HandOn(Callback callback, const PointerEvent& event) const {
    if (!_isValid) return;
    FindInterface::DispatchEventToParenet<DragHandler>(
        GetObject(), [&](DragHandler& handler) { (handler.*callback)(event); });
}

}  // namespace Zentile
