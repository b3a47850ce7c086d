/*
 * Ties each of the alert's two buttons to the answer that it closes with, and leaves showing,
 * closing and answering to the popup frame.
 */
#include "scenes/store/exchange/ExchangeAlertPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ExchangeAlertPopup> registration;
}

void ExchangeAlertPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Required("nextButton", _nextButton);
}

void ExchangeAlertPopup::Start() {
    CloseOn(_closeButton, false);
    CloseOn(_nextButton, true);
}

}  // namespace Zentile
