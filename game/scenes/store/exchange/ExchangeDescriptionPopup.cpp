/*
 * Binds the confirmation's views to content and turns its label and buttons into values for the
 * owner. A click is only reported and closes nothing here.
 */
#include "scenes/store/exchange/ExchangeDescriptionPopup.h"

#include "engine/content/Registration.h"
#include "scenes/store/exchange/InjectedNumber.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ExchangeDescriptionPopup> registration;
}

void ExchangeDescriptionPopup::Describe(Fields& fields) {
    Popup::Describe(fields);
    fields.Optional("iconView", _iconView);
    fields.Optional("descriptionView", _descriptionView);
    fields.Optional("costCountView", _costCountView);
    fields.Optional("disclaimerView", _disclaimerView);
    fields.Optional("decideButton", _decideButton);
    fields.Optional("cancelButton", _cancelButton);
}

int ExchangeDescriptionPopup::Count() const {
    // The cost is kept nowhere but in the label, so it is read back from there. A label without a
    // whole number counts as 0.
    return InjectedNumber(*_costCountView, "zBlock").value_or(0);
}

Stream<bool> ExchangeDescriptionPopup::OnConfirmed() const {
    return Merge(_decideButton->OnClick().Map([] { return true; }),
                 _cancelButton->OnClick().Map([] { return false; }));
}

}  // namespace Zentile
