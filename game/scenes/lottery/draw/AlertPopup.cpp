/*
 * Writes the alert's text once at start and maps its controls to answers: the next button gives
 * true, while the back button and the back action give false. Each opening resets the answer to
 * false before the popup shows.
 */
#include "scenes/lottery/draw/AlertPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AlertPopup> registration;
}

void AlertPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("messageText", _messageText);
    fields.Optional("message", _message);
    fields.Optional("errorMessage", _errorMessage);
    fields.Required("backButton", _backButton);
    fields.Required("nextButton", _nextButton);
}

void AlertPopup::Start() {
    _messageText->SetText(_message);
    CloseOn(_backButton, false);
    CloseOn(_nextButton, true);
    CloseOn(OnBack(), false);
}

Task<bool> AlertPopup::Open() {
    SetAnswer(false);
    return Show();
}

}  // namespace Zentile
