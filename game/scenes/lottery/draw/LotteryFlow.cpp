/*
 * Provides the steps of a lottery draw: the cost check, the question to the player, the payment
 * with the draw itself, and the change to the result scene. RunDraw holds the scene's lock around
 * the whole sequence, and an empty optional from a step ends it. Draw requests pass through
 * Settle, so the records are already refreshed when Execute and PickUp work out what was won.
 * Scene load events keep the flag that holds a result back while another scene lies on top.
 */
#include "scenes/lottery/draw/LotteryFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Fields.h"
#include "engine/task/Waits.h"
#include "net/api/Gacha.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/AlbumGroupRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lottery/rules/Holdings.h"
#include "ui/ChangeScene.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"
#include "ui/failure/WasCarriedOut.h"

namespace Zentile {

using namespace Engine;

namespace {

GachaConsideration ConsiderationOf(Lottery::PaymentChoice choice, GachaType type) {
    if (!choice.isTicket) return GachaConsideration::Coin;
    // Pick-up draws do not reach this line, because Confirm handles them apart; what remains is
    // One or Ten.
    return type == GachaType::One ? GachaConsideration::OneTicket : GachaConsideration::TenTicket;
}

/// Which of the charts were won by a draw that failed: where no answer came, the refresh may have shown some.
template <class T>
std::vector<Lottery::Chart> WonDespite(const Net::Response<T>& failed,
                                       const std::vector<Lottery::Chart>& left) {
    std::vector<Lottery::Chart> won = Lottery::WonAmong(left);
    // Charts that the refresh revealed count only if the draw is judged to have been carried out;
    // otherwise the list is emptied and the failure stands.
    if (!WasCarriedOut(failed, !won.empty())) won.clear();
    return won;
}

Task<> ForwardToExchange() {
    return SystemContext::Forward(Request::PurchaseCommand{.Mode = PurchaseMode::Exchange}, {.backup = true});
}

}  // namespace

void LotteryFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("consumePopup", _consumePopup);
    fields.Required("pickupSelectPopup", _pickupSelectPopup);
    fields.Optional("previewPlayer", _previewPlayer);
    fields.Required("failedGetRecordMessage", _failedGetRecordMessage);
    fields.Required("failedPlayPreviewMessage", _failedPlayPreviewMessage);
    fields.Required("failedGachaResultMessage", _failedGachaResultMessage);
}

void LotteryFlow::Wake() {
    SystemContext::OnBeginLoadScene().Subscribe(*this, [this] { _isInFront = false; });
    // The end of a load does not by itself mean that this scene is back in front. While the
    // exchange lies on top, this root is switched off, so the flag stays false until the load that
    // returns here.
    SystemContext::OnEndLoadScene().Subscribe(*this,
                                              [this] { _isInFront = GetObject().IsActiveInHierarchy(); });
}

Task<> LotteryFlow::RunDraw(std::function<Task<>()> draw) {
    // A second request during a draw is dropped here rather than queued behind the lock.
    if (LockGuard::IsLocked(_mutex)) return {};
    return RebootOnServerError(_errorMessagePopup, DrawLocked(std::move(draw)));
}

// The function is taken by value so that it lives in this coroutine's frame. A lambda that is
// itself a coroutine reads its captures from the function object, which must therefore outlast the
// draw.
Task<> LotteryFlow::DrawLocked(std::function<Task<>()> draw) {
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    co_await ShowUnexpected(_errorMessagePopup, TextOf(_failedGachaResultMessage), draw());
}

Task<std::optional<GachaCheckCoin>> LotteryFlow::CheckCost(Order order) {
    const auto check =
        co_await _loadingPopup->During(GameRequest::Gacha::CheckCoin(order.album->Identifier, order.type));
    // The two failures are told differently: a failed check with the text for the server's reply,
    // a failed refresh with the record message. Both then fall through to the empty result.
    if (!check.IsSuccess()) {
        co_await ShowFailure(_errorMessagePopup, FailureText(check.Result, check.Message));
    } else if (!co_await _loadingPopup->During(PlayerProperty::Reset())) {
        co_await ShowFailure(_errorMessagePopup, TextOf(_failedGetRecordMessage));
    } else {
        co_return check.Contents;
    }
    co_return std::nullopt;
}

// A pick-up leaves the cost check unused and returns the chosen chart, while the other types
// return a means of payment. Which of the two the variant holds tells Pay which request to send.
Task<std::optional<LotteryFlow::Payment>> LotteryFlow::Confirm(Order order, GachaCheckCoin check) {
    if (order.type == GachaType::Pickup) {
        const Lottery::PickupChoice choice = co_await _pickupSelectPopup->Open(
            Lottery::ChartsLeft(*order.album), Lottery::Holdings::PickupTickets());
        if (choice.confirm) co_return choice;
    } else {
        const Lottery::PaymentChoice choice = co_await _consumePopup->Open(check, order.type);
        if (choice.confirm) co_return ConsiderationOf(choice, order.type);
    }
    co_return std::nullopt;
}

Task<std::optional<Request::JukeboxGetCommand>> LotteryFlow::Pay(Order order, Payment payment) {
    const auto* pickup = std::get_if<Lottery::PickupChoice>(&payment);
    const Task<Outcome> draw =
        pickup ? PickUp(order, *pickup) : Execute(order, std::get<GachaConsideration>(payment));
    const Outcome outcome = co_await _loadingPopup->During(draw);
    // Prizes outweigh a reported failure: if the reply was lost but the refresh shows two new
    // charts, those two become the result. The player is told of a failure only when nothing was
    // won.
    if (!outcome.failure || !outcome.won.empty())
        co_return Request::JukeboxGetCommand{outcome.won, order.album, order.type};
    co_await ShowFailure(_errorMessagePopup, *outcome.failure);
    co_return std::nullopt;
}

template <class T>
GameRequest::Reply<T> LotteryFlow::Settle(GameRequest::Reply<T> draw) {
    return RefreshAfter(std::move(draw),
                        {MusicRecords::Reset, AlbumGroupRecords::Reset, PlayerProperty::Reset},
                        [this] { return ShowRefreshFailure(); });
}

Task<LotteryFlow::Outcome> LotteryFlow::Execute(Order order, GachaConsideration consideration) {
    // Must be read before the request: Settle refreshes the records, after which a chart just won
    // would no longer be among those left.
    const std::vector<Lottery::Chart> left = Lottery::ChartsLeft(*order.album);
    const auto reply =
        co_await Settle(GameRequest::Gacha::Execute(order.album->Identifier, consideration, order.type));
    if (!reply.IsSuccess())
        co_return Outcome{.won = WonDespite(reply, left),
                          .failure = FailureText(reply.Result, reply.Message)};
    Outcome outcome;
    for (const auto& prize : reply.Contents)
        outcome.won.emplace_back(MusicRecords::Get(prize.music), prize.difficulty);
    co_return outcome;
}

Task<LotteryFlow::Outcome> LotteryFlow::PickUp(Order order, Lottery::PickupChoice choice) {
    const std::vector<Lottery::Chart> left = Lottery::ChartsLeft(*order.album);
    const auto reply = co_await Settle(
        GameRequest::Gacha::UsePickupGachaTicket(order.album->Identifier, choice.music, choice.difficulty));
    if (!reply.IsSuccess()) {
        // That code means a fault of the client itself. A lost connection is told in the request layer's
        // words.
        constexpr auto kUnreached = Net::StatusCode::ConnectFailureException;
        co_return Outcome{.won = WonDespite(reply, left),
                          .failure = MessageFor(reply, _failedGachaResultMessage, kUnreached)};
    }
    // Success means that the requested chart was won, so the prize is built from the choice and
    // not from the reply.
    co_return Outcome{.won = {{MusicRecords::Get(choice.music), choice.difficulty}}};
}

Task<> LotteryFlow::ShowResult(Request::JukeboxGetCommand result, Entrance entrance) {
    co_await WaitUntil([this] { return _isInFront; });
    // No lock is passed because the draw that leads here already holds it.
    co_await ChangeScene(nullptr, [result, entrance]() -> Task<> {
        return entrance == Entrance::Reload ? SystemContext::Reload(result) : SystemContext::Forward(result);
    });
}

Task<> LotteryFlow::VisitExchange() {
    if (!_isInFront) co_return;
    // In the middle of a draw the lock is already taken, and asking for it again would wait on
    // that draw. Outside a draw the visit takes the lock itself.
    const bool isDrawing = LockGuard::IsLocked(_mutex);
    co_await ChangeScene(isDrawing ? nullptr : _mutex, ForwardToExchange);
    // Follows the change of scene, so a call that returns early above leaves the preview playing.
    _previewPlayer->Stop();
}

}  // namespace Zentile
