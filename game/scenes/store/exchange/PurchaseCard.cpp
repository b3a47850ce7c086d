/*
 * Shows one offer of the exchange and reports the presses of its button. The card keeps no copy of
 * the limit: `SetPurchaseRestriction` writes it into the label and `PurchaseRestriction` parses it
 * back from there. The same call switches the button, whose state decides whether a press reaches
 * `OnSelect`.
 */
#include "scenes/store/exchange/PurchaseCard.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "scenes/store/exchange/InjectedNumber.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PurchaseCard> registration;
}

void PurchaseCard::Describe(Fields& fields) {
    fields.Optional("purchaseButton", _purchaseButton);
    fields.Optional("productLabel", _productLabel);
    fields.Optional("contentLabel", _contentLabel);
    fields.Optional("priceLabel", _priceLabel);
    fields.Optional("icon", _icon);
    fields.Optional("restrictionLabel", _restrictionLabel);
}

void PurchaseCard::Start() {
    _purchaseButton->OnActiveClick().Subscribe(*this, [this] { _onSelect.Emit(true); });
}

void PurchaseCard::SetEnablePurchase(bool enabled) {
    if (_purchaseButton) _purchaseButton->SetState(enabled);
}

std::optional<PurchaseCard::Restriction> PurchaseCard::PurchaseRestriction() const {
    const std::optional<int> count = InjectedNumber(*_restrictionLabel, "count");
    const std::optional<int> capacity = InjectedNumber(*_restrictionLabel, "capacity");
    // Both numbers must parse. Labels "2" and "5" give {2, 5}, and a blank one gives no limit.
    if (!count || !capacity) return std::nullopt;
    return Restriction{*count, *capacity};
}

void PurchaseCard::SetPurchaseRestriction(std::optional<Restriction> restriction) {
    // A limit of {0, 3} disables the card and {1, 3} enables it. An offer without a limit is
    // always enabled.
    SetEnablePurchase(!restriction || restriction->count > 0);
    // Without a limit the numbers are blanked as well as hidden, or `PurchaseRestriction` would
    // still read the old ones.
    _restrictionLabel->Set("count", restriction ? std::to_string(restriction->count) : "");
    _restrictionLabel->Set("capacity", restriction ? std::to_string(restriction->capacity) : "");
    CanvasGroupExtension::SetVisible(_restrictionLabel, restriction.has_value());
}

}  // namespace Zentile
