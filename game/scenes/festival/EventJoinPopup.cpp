/*
 * Reports an acceptance through its stream and then closes by the same path as a dismissal, so a
 * caller learns the answer from OnAccept and not from the result of Open.
 */
#include "scenes/festival/EventJoinPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EventJoinPopup> registration;
}

void EventJoinPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("accept", _accept);
    fields.Required("close", _close);
}

void EventJoinPopup::Start() {
    _accept->OnClick().Subscribe(*this, [this] {
        _onAccept.Emit(true);
        Close();
    });
    CloseOn(_close);
    CloseOn(OnBack());
}

Task<bool> EventJoinPopup::Open() {
    SetUsable(true);
    return Show();
}

void EventJoinPopup::Close() {
    // The buttons go dead first, so a tap while the frame closes cannot accept again.
    SetUsable(false);
    PopupFrame::Close();
}

void EventJoinPopup::SetUsable(bool usable) {
    _accept->SetInteractable(usable);
    _close->SetInteractable(usable);
}

}  // namespace Zentile
