/*
 * Shows a text until the button or the back key closes it. Neither passes an answer, because
 * `Answer` supplies the same one for both.
 */
#include "ui/popup/message/MessagePopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MessagePopup> registration;
}

void MessagePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Optional("message", _message);
}

void MessagePopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

Task<bool> MessagePopup::Open(std::string text) {
    if (_message && !text.empty()) _message->SetText(std::move(text));
    return Show();
}

}  // namespace Zentile
