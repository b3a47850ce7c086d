/*
 * Shows a confirmation that its button or the back key closes; Open has to enable the button each
 * time, because Close disables it.
 */
#include "scenes/festival/EventJoinedPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EventJoinedPopup> registration;
}

void EventJoinedPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("close", _close);
}

void EventJoinedPopup::Start() {
    CloseOn(_close);
    CloseOn(OnBack());
}

Task<bool> EventJoinedPopup::Open() {
    _close->SetInteractable(true);
    return Show();
}

void EventJoinedPopup::Close() {
    _close->SetInteractable(false);
    PopupFrame::Close();
}

}  // namespace Zentile
