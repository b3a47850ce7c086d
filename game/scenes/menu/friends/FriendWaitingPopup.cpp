/*
 * Shows a received request and hands clicks on its two buttons to the page, which talks to the
 * server.
 */
#include "scenes/menu/friends/FriendWaitingPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FriendWaitingPopup> registration;
}

void FriendWaitingPopup::Describe(Fields& fields) {
    PlayerPopup::Describe(fields);
    fields.Required("confirmButton", _confirmButton);
    fields.Required("rejectButton", _rejectButton);
    fields.Required("cannotApproveMessage", _cannotApproveMessage);
}

void FriendWaitingPopup::Start() {
    PlayerPopup::Start();
    Report(_confirmButton->OnActiveClick(), _onClickConfirm);
    // Takes plain clicks, unlike confirm: a request that cannot be accepted, as when the friend
    // list is full, can still be rejected.
    Report(_rejectButton->OnClick(), _onClickReject);
}

void FriendWaitingPopup::SetEnableConfirm(bool enabled) {
    _isEnableConfirm = enabled;
    _cannotApproveMessage->SetActive(!enabled);
    _confirmButton->SetState(enabled);
}

}  // namespace Zentile
