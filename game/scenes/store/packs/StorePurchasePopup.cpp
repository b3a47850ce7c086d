/*
 * Leads one purchase from the question to its result. `Open` fills the popup and waits until it
 * closes, while a tap on the purchase button starts `Attempt`, which locks the buttons, has
 * `BuyAndTell` send the request and show the outcome, and then closes the popup. A failure caught
 * on the way waits in `_serverError` until `Open` throws it to its caller.
 */
#include "scenes/store/packs/StorePurchasePopup.h"

#include "engine/content/Registration.h"
#include "net/api/Billing.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/MusicRecords.h"
#include "records/store/MusicPackRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "scenes/store/packs/PackCatalogue.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/ShowFailure.h"
#include "ui/failure/WasCarriedOut.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<StorePurchasePopup> registration;

/// A refresh that fails is repeated at once. After so many tries in a row the player is told why it takes
/// long.
constexpr int kTriesBetweenMessages = 3;

}  // namespace

void StorePurchasePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("purchaseButton", _purchaseButton);
    fields.Optional("purchaseText", _purchaseText);
    fields.Optional("price", _price);
    fields.Optional("paidRow", _paid.row);
    fields.Optional("paidCount", _paid.count);
    fields.Optional("freeRow", _free.row);
    fields.Optional("freeCount", _free.count);
    fields.Required("closeButton", _closeButton);
    fields.Required("resultPopup", _resultPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("successPurchaseMessage", _successPurchaseMessage);
    fields.Required("failedPurchaseMessage", _failedPurchaseMessage);
    fields.Required("failedGetRecordMessage", _failedGetRecordMessage);
}

void StorePurchasePopup::Start() {
    // A tap that comes when the popup takes no answer, such as one beside a tap on the close
    // button, must not start a purchase.
    _purchaseButton->OnClick().Filter([this] { return TakesAnswer(); }).Subscribe(*this, [this] {
        return Attempt();
    });
    // After an outage the purse may be refreshed only now.
    PlayerProperty::OnChangePossesions().Subscribe(*this, [this] {
        // The purse can change before the first opening, when there is no pack to read a price
        // from.
        if (_pack) ShowCost();
    });
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

Task<bool> StorePurchasePopup::Open(Record<MusicPack> pack) {
    _pack = std::move(pack);
    _purchaseText->SetText(_pack->DispName);
    ShowCost();
    // The previous attempt left both buttons locked.
    SetButtonsUsable(true);
    const bool answer = co_await Show();
    // The exchange empties the field, so the next opening does not throw this failure again.
    if (_serverError) std::rethrow_exception(std::exchange(_serverError, nullptr));
    co_return answer;
}

void StorePurchasePopup::Holdings::Show(EmbeddedItemCode kind, bool pays) const {
    row->SetActive(pays);
    count->SetText(std::to_string(PlayerProperty::Count(kind)));
}

void StorePurchasePopup::ShowCost() const {
    using enum MusicPackBuyZBlockType;
    _price->SetText(std::to_string(_pack->Price));
    // Each row hides only when the pack insists on the other kind, so a pack without such a limit
    // shows both.
    _paid.Show(EmbeddedItemCode::zBlock, _pack->BuyZBlockType != ZBlockFree);
    _free.Show(EmbeddedItemCode::zBlockFree, _pack->BuyZBlockType != ZBlockPaid);
}

void StorePurchasePopup::SetButtonsUsable(bool usable) {
    _closeButton->SetInteractable(usable);
    _purchaseButton->SetInteractable(usable);
}

Task<> StorePurchasePopup::Attempt() {
    // Nothing unlocks the buttons before the next `Open`, which is what limits an opening to one
    // attempt.
    SetButtonsUsable(false);
    const Task<> purchase = ShowUnexpected(_errorMessagePopup, TextOf(_failedPurchaseMessage), BuyAndTell());
    // `FailureOf` hands the failure over as a value, so the popup closes after a failed purchase
    // too.
    if (const auto failure = co_await FailureOf(purchase)) _serverError = failure->Thrown;
    Close();
}

Task<> StorePurchasePopup::BuyAndTell() {
    const Net::Response<> reply = co_await _loadingPopup->During(Buy());
    // Where no answer came, the refresh may have shown that the pack was bought.
    if (WasCarriedOut(reply, PackCatalogue::IsOwned(*_pack))) {
        co_await _resultPopup->Open(TextOf(_successPurchaseMessage));
    } else {
        co_await ShowFailure(_errorMessagePopup, MessageFor(reply, _failedPurchaseMessage));
    }
}

Task<Net::Response<>> StorePurchasePopup::Buy() {
    // The price goes along with the request as the popup showed it. The four resets then renew the
    // songs, the owned packs, the purse and the offers, which the purchase may have changed.
    return RefreshAfter(
        GameRequest::Billing::BuyzBlockPack(_pack->Identifier, static_cast<float>(_pack->Price)),
        {MusicRecords::Reset, PurchasedPackRecords::Reset, PlayerProperty::Reset, MusicPackRecords::Reset},
        [this, tries = 0]() mutable -> Task<> {
            // The count belongs to this purchase alone and starts at 0. Failures 1 and 2 return an
            // empty task, failure 3 waits for the player to close the message, and the next
            // message comes at failure 6.
            if (++tries % kTriesBetweenMessages != 0) return {};
            return _errorMessagePopup->Open(TextOf(_failedGetRecordMessage));
        });
}

}  // namespace Zentile
