/*
 * Declares the text field that supplies the answer and the button that closes the popup.
 */
#include "ui/popup/message/UserInputPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<UserInputPopup> registration;
}

void UserInputPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("inputField", _inputField);
    fields.Required("enter", _enter);
}

}  // namespace Zentile
