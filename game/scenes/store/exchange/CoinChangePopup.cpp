/*
 * Fills six amounts into the popup and answers true only when the player accepts.
 */
#include "scenes/store/exchange/CoinChangePopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<CoinChangePopup> registration;
}

void CoinChangePopup::Describe(Fields& fields) {
    // The frame describes its own fields first; without this call they would stay unbound.
    PopupFrame::Describe(fields);
    fields.Optional("accept", _accept);
    fields.Optional("cancel", _cancel);
    fields.Required("zblockAll", _zblockAll);
    fields.Required("zblockPaid", _zblockPaid);
    fields.Required("zblockFree", _zblockFree);
    fields.Required("coinAll", _coinAll);
    fields.Required("coinPaid", _coinPaid);
    fields.Required("coinFree", _coinFree);
}

void CoinChangePopup::Start() {
    CloseOn(_accept, true);
    CloseOn(_cancel, false);
    // The back key counts as a refusal, just like the cancel button.
    CloseOn(OnBack(), false);
}

Task<bool> CoinChangePopup::Open(CoinExchangeContent content) {
    _zblockAll->SetText(std::to_string(content.AllBlock));
    _zblockPaid->SetText(std::to_string(content.PaidBlock));
    _zblockFree->SetText(std::to_string(content.FreeBlock));
    _coinAll->SetText(std::to_string(content.AllCoin));
    _coinPaid->SetText(std::to_string(content.CoinPaid));
    _coinFree->SetText(std::to_string(content.CoinFree));
    // The popup is reused, so an earlier acceptance is reset before it shows again; otherwise a
    // closing that sets no answer could repeat the old true.
    SetAnswer(false);
    return Show();
}

}  // namespace Zentile
