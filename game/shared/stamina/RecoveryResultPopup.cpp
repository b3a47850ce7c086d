/*
 * Puts the restored stamina into a popup's message and shows it until the player presses the
 * button or goes back.
 */
#include "shared/stamina/RecoveryResultPopup.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<RecoveryResultPopup> registration;
}

void RecoveryResultPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("confirm", _confirm);
    fields.Optional("message", _message);
    fields.Required("content", _content);
}

void RecoveryResultPopup::Start() {
    CloseOn(_confirm);
    CloseOn(OnBack());
}

Task<Unit> RecoveryResultPopup::Open(int recovery) {
    // The text is set before the popup shows. A recovery of 20 puts 20 in place of {0}; without a
    // label the popup still opens.
    if (_message) {
        _message->SetText(Formatter::Format(TextOf(_content), recovery));
        _message->SetFontSize(_content->Message().FontSize);
    }
    return Show();
}

}  // namespace Zentile
