/*
 * Opens on a button that lies outside the popup, and closes on its own button or on the back
 * input.
 */
#include "scenes/lottery/albums/JukeBoxInformationPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<JukeBoxInformationPopup> registration;
}

void JukeBoxInformationPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Optional("openButton", _openButton);
}

void JukeBoxInformationPopup::Start() {
    // The answer is always false, so the task is not awaited.
    ClicksOf(_openButton).Subscribe(*this, [this] { Open(); });
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

}  // namespace Zentile
