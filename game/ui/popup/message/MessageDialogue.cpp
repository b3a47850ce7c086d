/*
 * Maps its three ways out to two answers: the accept button gives true, while the cancel button
 * and the back key both give false. `Start` wires them once, and they serve every later opening.
 */
#include "ui/popup/message/MessageDialogue.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MessageDialogue> registration;
}

void MessageDialogue::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("textBox", _textBox);
    fields.Optional("accept", _accept);
    fields.Optional("cancel", _cancel);
}

void MessageDialogue::Start() {
    CloseOn(_accept, true);
    CloseOn(_cancel, false);
    CloseOn(OnBack(), false);
}

Task<bool> MessageDialogue::Open(std::string message) {
    if (_textBox) _textBox->SetText(std::move(message));
    return Show();
}

}  // namespace Zentile
