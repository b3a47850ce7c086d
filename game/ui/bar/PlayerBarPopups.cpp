/*
 * Builds the header's popups in layers: the base brings the focus component and closes on turning
 * away, the currency layer shows two counts, and the coin popup adds a closing button. An override
 * calls its base's version first, without which the fields, components or subscriptions of the
 * layer below would be missing.
 */
#include "ui/bar/PlayerBarPopups.h"

#include "engine/content/Registration.h"
#include "records/player/PlayerProperty.h"
#include "ui/focus/ExclusiveControl.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayerBarPopup> playerBarPopup;
const Registration<PlayerBarBlockPopup> playerBarBlockPopup;
const Registration<PlayerBarCoinPopup> playerBarCoinPopup;
}  // namespace

void HeaderPopup::AddNeeded(Object& object) {
    PopupFrame::AddNeeded(object);
    object.GetOrAdd<ExclusiveControl>();
}

void HeaderPopup::Start() {
    CloseOn(OnTurnAway());
}

void PlayerBarPopup::Describe(Fields& fields) {
    HeaderPopup::Describe(fields);
    fields.Optional("button", _button);
}

void CurrencyPopup::Describe(Fields& fields) {
    HeaderPopup::Describe(fields);
    fields.Required("freeText", _freeText);
    fields.Required("paidText", _paidText);
}

void CurrencyPopup::Start() {
    HeaderPopup::Start();
    // This call fills the texts at the start, and the subscription repeats it whenever the
    // possessions change.
    ShowAmounts();
    PlayerProperty::OnChangePossesions().Subscribe(*this, [this] { ShowAmounts(); });
}

void CurrencyPopup::ShowAmounts() {
    _freeText->SetText(std::to_string(PlayerProperty::Count(_free)));
    _paidText->SetText(std::to_string(PlayerProperty::Count(_paid)));
}

void PlayerBarCoinPopup::Describe(Fields& fields) {
    CurrencyPopup::Describe(fields);
    fields.Optional("button", _button);
}

void PlayerBarCoinPopup::Start() {
    CurrencyPopup::Start();
    CloseOn(_button);
}

}  // namespace Zentile
