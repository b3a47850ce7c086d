/*
 * Wires each button to close the dialogue with its own place in the list, so the order in the
 * scene defines the answers.
 */
#include "ui/popup/message/SelectDialogue.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SelectDialogue> registration;
}

void SelectDialogue::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("buttons", _buttons);
    fields.Optional("messageView", _messageView);
}

void SelectDialogue::Start() {
    for (int index = 0; index < std::ssize(_buttons); ++index) CloseOn(_buttons[index], index);
}

Task<int> SelectDialogue::Open(std::string message) {
    // Clears the answer of the last opening: after a 2, a plain `Close` would otherwise give 2
    // again.
    SetAnswer(0);
    if (_messageView) _messageView->SetText(std::move(message));
    return Show();
}

}  // namespace Zentile
