/*
 * Joins one row's elements to the alert that lists it: the alert writes the row's content through
 * setters, and clicks come back as two streams. The values live in the elements themselves, except
 * for the deadline.
 */
#include "shared/stamina/RecoveryStaminaItemPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<RecoveryStaminaItemPanel> registration;
}

void RecoveryStaminaItemPanel::Describe(Fields& fields) {
    fields.Optional("name", _name);
    fields.Optional("icon", _icon);
    fields.Optional("recovery", _recovery);
    fields.Optional("count", _count);
    fields.Optional("recoveryButtonSwitch", _recoveryButtonSwitch);
    fields.Optional("shopButton", _shopButton);
    _deadline.Describe(fields);
}

void RecoveryStaminaItemPanel::Start() {
    // The switch's state, set by `SetUsable`, decides whether a click counts, so an unusable row
    // emits nothing.
    _recoveryButtonSwitch->OnActiveClick().Subscribe(*this, [this] { _onRecovery.Emit(true); });
    _shopButton->OnClick().Subscribe(*this, [this] { _onMovePurchase.Emit(true); });
}

void RecoveryStaminaItemPanel::SetUsable(bool usable) {
    if (_recoveryButtonSwitch) _recoveryButtonSwitch->SetState(usable);
}

void RecoveryStaminaItemPanel::SetPurchasable(bool purchasable) {
    if (_shopButton) _shopButton->GetObject().SetActive(purchasable);
}

}  // namespace Zentile
