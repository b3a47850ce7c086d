/*
 * Asks a yes-or-no question about a conversion, after filling in the coins gained, the cost and
 * the two zBlock balances. The amounts come from the cost check passed to Open and the balances
 * from the player's possessions, both written once per opening.
 */
#include "scenes/lottery/draw/ConfirmConvertPopup.h"

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "records/player/PlayerProperty.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ConfirmConvertPopup> registration;
}

void ConfirmConvertPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("messageText", _messageText);
    fields.Optional("acquisitionCoinCount", _acquisitionCoinCount);
    fields.Optional("consumeZBlockCount", _consumeZBlockCount);
    fields.Optional("paidZBlockCount", _paidZBlockCount);
    fields.Optional("freeZBlockhandCount", _freeZBlockhandCount);
    fields.Required("backButton", _backButton);
    fields.Required("nextButton", _nextButton);
    fields.Optional("message", _message);
}

void ConfirmConvertPopup::Start() {
    CloseOn(_backButton, false);
    CloseOn(_nextButton, true);
    CloseOn(OnBack(), false);
}

Task<bool> ConfirmConvertPopup::Open(GachaCheckCoin check) {
    _acquisitionCoinCount->SetText(std::to_string(check.ConvertNum));
    _consumeZBlockCount->SetText(std::to_string(check.CostNum));
    // The balances are counted under separate item codes and not summed: 30 and 20 appear as those
    // two numbers, not as 50.
    _paidZBlockCount->SetText(std::to_string(PlayerProperty::Count(EmbeddedItemCode::zBlock)));
    _freeZBlockhandCount->SetText(std::to_string(PlayerProperty::Count(EmbeddedItemCode::zBlockFree)));
    _messageText->SetText(Formatter::Format(TextOf(_message)));
    // Keeps a true from an earlier opening from carrying over into this one.
    SetAnswer(false);
    return Show();
}

}  // namespace Zentile
