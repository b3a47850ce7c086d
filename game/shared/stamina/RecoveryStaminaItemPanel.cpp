#include "shared/stamina/RecoveryStaminaItemPanel.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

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
    fields.Optional("deadlineLabel", _deadlineLabel);
    fields.Optional("deadlineArea", _deadlineArea);
}

void RecoveryStaminaItemPanel::Start() {
    _recoveryButtonSwitch->OnActiveClick().Subscribe(*this, [this] { _onRecovery.Emit(true); });
    _shopButton->OnClick().Subscribe(*this, [this] { _onMovePurchase.Emit(true); });
}

void RecoveryStaminaItemPanel::SetDeadline(std::optional<DateTime> deadline) {
    _deadline = DateTimeConverter::Serialize(deadline);
    if (!_deadlineLabel) return;
    if (deadline) {
        _deadlineLabel->Set("date", Formatter::ToText(*deadline, "MM/dd"));
        _deadlineLabel->Set("time", Formatter::ToText(*deadline, "HH:mm"));
    }
    Object& area = _deadlineArea ? _deadlineArea->GetObject() : _deadlineLabel->GetObject();
    area.SetActive(deadline.has_value());
}

void RecoveryStaminaItemPanel::SetUsable(bool usable) {
    if (_recoveryButtonSwitch) _recoveryButtonSwitch->SetState(usable);
}

void RecoveryStaminaItemPanel::SetPurchasable(bool purchasable) {
    if (_shopButton) _shopButton->GetObject().SetActive(purchasable);
}

}  // namespace Zentile
