/*
 * Binds the popup's parts from its data, ties the button and the back key to closing, and gives
 * the caller of Open the task that Show returns.
 */
#include "scenes/entry/widgets/IndividualMessagePopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<IndividualMessagePopup> registration;
}

void IndividualMessagePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Optional("message", _message);
    fields.Optional("title", _title);
}

void IndividualMessagePopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

Task<bool> IndividualMessagePopup::Open(std::string titleText, std::string text) {
    // Both texts are set before Show, so an earlier message does not appear.
    _message->SetText(std::move(text));
    _title->SetText(std::move(titleText));
    return Show();
}

}  // namespace Zentile
