/*
 * Carries an offer from the tap on its row to the exchange and on to the scene where the item is
 * used. Start sends each selection to Take under _mutex, and Take runs the steps in order: fetch
 * the offer afresh, confirm, exchange, show the result, follow up. A step that yields null or
 * false ends the run, and failures are told in _errorMessagePopup. The back button heeds the same
 * mutex, so the scene is not left that way during an exchange.
 */
#include "scenes/store/PurchaseFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "net/api/User.h"
#include "records/local/UserOptionContext.h"
#include "records/player/PlayerProperty.h"
#include "records/store/ExchangeRecords.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/ChangeScene.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"
#include "ui/picture/BundleImage.h"
#include "ui/popup/PopupOperation.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<PurchaseFlow> registration;

Task<> GoBack() {
    return SystemContext::Back();
}

Task<> GoToMusicPlayer() {
    return SystemContext::Forward(ActivityScene::MusicPlayer);
}

/// Leads to the normal mode's selection, since only there a play can be skipped.
Task<> GoToSelection() {
    const bool isInPlus = SystemContext::CurrentMode() == ActivityMode::Plus;
    // The focused style picks the selection scene. Going back is enough if that scene is the last
    // cached one and the mode is not Plus. From Plus the scene is always entered forward, because
    // the mode has to change as well.
    const ActivityScene selection = EnumExtend::ToActivity(UserOptionContext::FocusedMusicSelectStyle());
    if (!isInPlus && SystemContext::CheckLastCached(selection)) return GoBack();
    return SystemContext::Forward(
        UserOptionContext::Publish(ActivityMode::Normal, nullptr, nullptr, PlayDifficulty::Basic),
        {.changeMode = isInPlus});
}

bool Gives(const ExchangeSpecification& offer, ItemAbility ability) {
    const auto items =
        ExchangeSupport::GetContents(offer, [](int id) { return ItemAttributeRecords::Get(id); });
    return std::ranges::count(items, ability, &ItemSpecification::Ability) > 0;
}

/// The path of the icon of the offer's first item; empty when the offer begins with no known item.
std::string IconPathOf(const ExchangeSpecification& offer) {
    // The emptiness check must come first, since front() on an empty list is undefined.
    const auto item =
        offer.Contents.empty() ? nullptr : ItemAttributeRecords::Get(offer.Contents.front().Item);
    return item ? item->IconPath : "";
}

// Adds up the counts whatever the items are: a cost of 3 of one item and 2 of another gives 5, and
// an empty cost gives 0.
int TotalCostOf(const ExchangeSpecification& offer) {
    int total = 0;
    for (const ItemPacket& packet : offer.Cost) total += packet.Count;
    return total;
}

}  // namespace

void PurchaseFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("modeHolder", _modeHolder);
    fields.Optional("exchangeList", _exchangeList);
    fields.Optional("exchangeTab", _exchangeTab);
    fields.Optional("returnSceneButton", _returnSceneButton);
    fields.Required("shutterPopup", _shutterPopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("confirmExchangePopup", _confirmExchangePopup);
    fields.Required("coinChangePopup", _coinChangePopup);
    fields.Required("resultPopup", _resultPopup);
    fields.Required("receivedItems", _receivedItems);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("confirmTransitMusicPlayerPopup", _confirmTransitMusicPlayerPopup);
    fields.Required("confirmTransitJukeboxPopup", _confirmTransitJukeboxPopup);
    fields.Required("confirmMoveSelectPopup", _confirmMoveSelectPopup);
    fields.Required("succeedExchangeMessage", _succeedExchangeMessage);
    fields.Required("failedExchangeItemMessage", _failedExchangeItemMessage);
    fields.Required("withdrawnOfferMessage", _withdrawnOfferMessage);
    fields.Optional("exchangeNoticeTable", _exchangeNoticeTable);
}

void PurchaseFlow::Start() {
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    // The inner lambda holds its own copy of the offer, because the task can outlive the reference
    // that the event passes in.
    _exchangeList->OnSelect().Subscribe(*this, [this](const Offer& offer) {
        return RunUnderLock(_mutex, _errorMessagePopup, [this, offer] {
            return ShowUnexpected(_errorMessagePopup, TextOf(_failedExchangeItemMessage), Take(offer));
        });
    });
    // Clicks are dropped while the mutex is locked, and the scene change then takes the mutex
    // itself.
    _returnSceneButton->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return ChangeScene(_mutex, GoBack);
    });
    _exchangeTab->SetSelected(true);
    CanvasGroupExtension::SetVisible(_exchangeList, true);

    // The shutter is held until Start returns, so the list gets its first items behind it. Later
    // changes of the records reach the list through the subscription below.
    const Subscription shutter = _shutterPopup->OpenWhileHeld();
    _exchangeList->SetItems(ExchangeRecords::ExchangePacks());
    ExchangeRecords::OnChangeExchangeRecords().Subscribe(
        *this, [this](const RecordList<ExchangeSpecification>& offers) { _exchangeList->SetItems(offers); });
}

Task<> PurchaseFlow::Take(Offer listed) {
    const Offer offer = co_await _loadingPopup->During(CurrentState(listed));
    if (!offer) {
        // A null offer has two causes. If the refresh failed, the records may still list the id,
        // and the general failure is told. If the id is gone from them, the offer counts as
        // withdrawn.
        const bool isListed = FirstWithId(ExchangeRecords::ExchangePacks(), listed->Identifier) != nullptr;
        co_return co_await ShowFailure(
            _errorMessagePopup, TextOf(isListed ? _failedExchangeItemMessage : _withdrawnOfferMessage));
    }
    const Task<bool> confirmation =
        ExchangeSupport::IsCoinExchange(offer) ? ConfirmCoins(offer) : ConfirmItem(offer);
    // A false answer needs no message here: either the player declined, or ConfirmCoins has
    // already shown the failure.
    if (!co_await confirmation) co_return;
    if (!co_await Exchange(offer)) co_return;
    // The cards belong to the result popup, so they are set before it opens.
    _receivedItems->Show(offer->Contents);
    co_await _resultPopup->Open(TextOf(_succeedExchangeMessage));
    co_await FollowUp(offer);
}

/// Prices may have changed since the offers were listed, and the service takes the present one. The question
/// also shows what the player has.
Task<PurchaseFlow::Offer> PurchaseFlow::CurrentState(Offer listed) {
    // Both resets must succeed. If the first fails, the second is not tried, and null is returned
    // even though older records may still hold the offer.
    if (!co_await ExchangeRecords::Reset() || !co_await PlayerProperty::Reset()) co_return nullptr;
    co_return FirstWithId(ExchangeRecords::ExchangePacks(), listed->Identifier);
}

// The amounts come from the service, so they are requested before the popup can open. A failed
// request is shown and then answered with false, which stops Take just as a refusal does.
Task<bool> PurchaseFlow::ConfirmCoins(Offer offer) {
    const auto detail = co_await GameRequest::User::ExchangeCoinDetail(offer->Identifier);
    if (detail.IsSuccess()) co_return co_await _coinChangePopup->Open(*detail.Contents);
    co_await ShowFailure(_errorMessagePopup, MessageFor(detail, _failedExchangeItemMessage));
    co_return false;
}

/// Asks the player to confirm the offer. The task is cancelled when the back key closes the popup.
Task<bool> PurchaseFlow::ConfirmItem(Offer offer) {
    const Ref<ExchangeDescriptionPopup> popup = _confirmExchangePopup;
    // The icon is awaited before the popup opens, so the popup does not appear with the picture of
    // an earlier offer.
    co_await BundleImage::Show(popup->Icon(), IconPathOf(*offer));
    popup->SetDescription(offer->Comment);
    // An offer without an entry still sets the text, so that the small print of an earlier offer
    // does not stay.
    popup->SetDisclaimer(MessageTableSupport::Convert(_exchangeNoticeTable, offer->Identifier).value_or(""));
    popup->SetCount(TotalCostOf(*offer));
    popup->Open();
    // Closes the popup however the coroutine ends, by an answer or by cancellation, since
    // destroying its frame runs this. The check covers a popup that is gone by then.
    const Subscription closing([popup] {
        if (popup) popup->Close();
    });
    co_return co_await PopupOperation::WaitWhileAppeared(popup->OnConfirmed(), popup);
}

Task<bool> PurchaseFlow::Exchange(Offer offer) {
    // Exchanges one unit and renews the player's property and the offers after the request, all
    // under the loading popup, so the result is shown over fresh records.
    const auto reply =
        co_await _loadingPopup->During(RefreshAfter(GameRequest::User::ExchangeItem(offer->Identifier, 1),
                                                    {PlayerProperty::Reset, ExchangeRecords::Reset}));
    if (!reply.IsAccepted())
        co_await ShowFailure(_errorMessagePopup, MessageFor(reply, _failedExchangeItemMessage));
    co_return reply.IsAccepted();
}

// Only the first match counts: an offer with both a music player ticket and coins leads to the
// music player question alone. An offer with none of the three abilities ends with an empty task.
Task<> PurchaseFlow::FollowUp(Offer offer) {
    if (Gives(*offer, ItemAbility::MusicPlayerTicket)) return OfferMusicPlayer();
    if (Gives(*offer, ItemAbility::Coin)) return OfferLottery();
    if (Gives(*offer, ItemAbility::PlaySkipTicket)) return OfferSelection();
    return {};
}

Task<> PurchaseFlow::OfferMusicPlayer() {
    // Passes null instead of _mutex, because RunUnderLock in Start already covers the whole of
    // Take. The other two questions do likewise.
    if (co_await _confirmTransitMusicPlayerPopup->Open()) co_await ChangeScene(nullptr, GoToMusicPlayer);
}

Task<> PurchaseFlow::OfferLottery() {
    // The way to the lottery is one step back, so the question is asked only if one of the two
    // jukebox scenes is the last cached one.
    const bool isOverLottery = SystemContext::CheckLastCached(ActivityScene::Jukebox) ||
                               SystemContext::CheckLastCached(ActivityScene::JukeboxGet);
    if (!isOverLottery) co_return;
    if (co_await _confirmTransitJukeboxPopup->Open()) co_await ChangeScene(nullptr, GoBack);
}

Task<> PurchaseFlow::OfferSelection() {
    if (co_await _confirmMoveSelectPopup->Open()) co_await ChangeScene(nullptr, GoToSelection);
}

}  // namespace Zentile
