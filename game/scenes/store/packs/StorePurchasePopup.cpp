#include "scenes/store/packs/StorePurchasePopup.h"

#include "core/util/TaskExtend.h"
#include "engine/content/Registration.h"
#include "net/api/Billing.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/MusicRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "ui/FailureOf.h"
#include "ui/Guarded.h"
#include "ui/ShowUnexpected.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<StorePurchasePopup> registration;

/// The pack is paid for by then, so no refresh is given up.
Task<> RefreshRecords() {
    const auto silently = [] { return Task<>(); };
    co_await TaskExtend::PromiseSucceessful(MusicRecords::Reset, silently);
    co_await TaskExtend::PromiseSucceessful(PurchasedPackRecords::Reset, silently);
    co_await TaskExtend::PromiseSucceessful(PlayerProperty::Reset, silently);
}

Task<Net::Response<>> Buy(Record<MusicPack> pack) {
    const Net::Response<> reply =
        co_await GameRequest::Billing::BuyzBlockPack(pack->Identifier, static_cast<float>(pack->Price));
    if (reply.IsSuccess()) co_await RefreshRecords();
    co_return reply;
}

}  // namespace

void StorePurchasePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("purchaseButton", _purchaseButton);
    fields.Optional("purchaseText", _purchaseText);
    fields.Required("closeButton", _closeButton);
    fields.Required("resultPopup", _resultPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("successPurchaseMessage", _successPurchaseMessage);
    fields.Required("failedPurchaseMessage", _failedPurchaseMessage);
}

void StorePurchasePopup::Start() {
    _purchaseButton->OnClick().Subscribe(*this, [this] { return Attempt(); });
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

Task<bool> StorePurchasePopup::Open(Record<MusicPack> pack) {
    _pack = std::move(pack);
    _purchaseText->SetText(_pack->DispName);
    SetButtonsUsable(true);
    const bool answer = co_await Show();
    if (_serverError) std::rethrow_exception(std::exchange(_serverError, nullptr));
    co_return answer;
}

void StorePurchasePopup::SetButtonsUsable(bool usable) {
    _closeButton->SetInteractable(usable);
    _purchaseButton->SetInteractable(usable);
}

Task<> StorePurchasePopup::Attempt() {
    SetButtonsUsable(false);
    const Task<> purchase = ShowUnexpected(_errorMessagePopup, TextOf(_failedPurchaseMessage), BuyAndTell());
    if (const auto failure = co_await FailureOf(purchase)) _serverError = failure->Thrown;
    Close();
}

Task<> StorePurchasePopup::BuyAndTell() {
    const Net::Response<> reply = co_await _loadingPopup->During(Buy(_pack));
    if (reply.IsSuccess()) {
        co_await _resultPopup->Open(TextOf(_successPurchaseMessage));
    } else {
        const bool isUnconnected = reply.Result == Net::StatusCode::ConnectFailureWebException;
        const std::string message = isUnconnected ? TextOf(_failedPurchaseMessage) : reply.Message;
        co_await ShowFailure(_errorMessagePopup, message);
    }
}

}  // namespace Zentile
