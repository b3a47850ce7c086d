/*
 * Offers three buttons and the back key, each closing with its own response, where the back key
 * counts as close. `Open` and `Close` switch the buttons on and off as a pair.
 */
#include "ui/popup/play/ReviewPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ReviewPopup> registration;
}

void ReviewPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("reviewButton", _reviewButton);
    fields.Optional("contactButton", _contactButton);
    fields.Optional("closeButton", _closeButton);
}

void ReviewPopup::Start() {
    CloseOn(_reviewButton, ReviewPopupResponse::Review);
    CloseOn(_contactButton, ReviewPopupResponse::Contact);
    CloseOn(_closeButton, ReviewPopupResponse::Close);
    CloseOn(OnBack(), ReviewPopupResponse::Close);
}

Task<ReviewPopupResponse> ReviewPopup::Open() {
    // The last `Close` left the buttons disabled, so a second opening needs them enabled again.
    SetButtonsInteractable(true);
    // If the popup is on the stack already, it moves to the top.
    if (FocusHierarchy()) FocusHierarchy()->Remove(GetObject());
    return Show();
}

void ReviewPopup::Close() {
    // Disabled before the closing begins, so that no other button can be pressed while the popup
    // goes away.
    SetButtonsInteractable(false);
    PopupFrame::Close();
}

void ReviewPopup::SetButtonsInteractable(bool interactable) {
    // Each button is optional in the scene, hence the test for each one.
    for (const Ref<Button>& button : {_reviewButton, _contactButton, _closeButton}) {
        if (button) button->SetInteractable(interactable);
    }
}

}  // namespace Zentile
