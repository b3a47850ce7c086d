/*
 * Offers the one action that fits the type it is opened with, and reports a press through that
 * action's subject. `DispMessage` later shows the matching message and disables the button.
 */
#include "scenes/menu/friends/FriendDataPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FriendDataPopup> registration;
}

void FriendDataPopup::Describe(Fields& fields) {
    PlayerPopup::Describe(fields);
    fields.Required("unfollowButton", _unfollow.button);
    fields.Required("unfollowMessage", _unfollow.doneMessage);
    fields.Required("requestCancelButton", _requestCancel.button);
    fields.Required("requestCancelMessage", _requestCancel.doneMessage);
}

void FriendDataPopup::Start() {
    PlayerPopup::Start();
    Report(_unfollow.button->OnClick(), _onClickUnfollow);
    Report(_requestCancel.button->OnClick(), _onClickRequestCancel);
}

Task<bool> FriendDataPopup::Open(PopupType type) {
    // Kept because `DispMessage` runs later and must know which action was offered. `Friend` shows
    // the unfollow button and hides the other; `None` hides both.
    _type = type;
    _unfollow.Offer(type == PopupType::Friend);
    _requestCancel.Offer(type == PopupType::Applying);
    return Show();
}

void FriendDataPopup::DispMessage() {
    if (_type == PopupType::Friend) _unfollow.SetDone(true);
    if (_type == PopupType::Applying) _requestCancel.SetDone(true);
}

void FriendDataPopup::Action::Offer(bool offered) const {
    button->GetObject().SetActive(offered);
    // Clears what an earlier `SetDone(true)` left, so a popup opened again starts without the
    // message and with a button that can be pressed.
    SetDone(false);
}

void FriendDataPopup::Action::SetDone(bool done) const {
    doneMessage->SetActive(done);
    button->SetInteractable(!done);
}

}  // namespace Zentile
