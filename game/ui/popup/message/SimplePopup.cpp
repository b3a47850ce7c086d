/*
 * Gives the close button and the back key the same effect, a closing that passes no answer.
 */
#include "ui/popup/message/SimplePopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SimplePopup> registration;
}

void SimplePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("closeButton", _closeButton);
}

void SimplePopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

}  // namespace Zentile
