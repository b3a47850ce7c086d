/*
 * Leads the player through the wait in a room, from joining to the closing notice. `Run` joins and
 * then repeats `RunRound`, each time with the condition that the last round gave, until that is
 * closed or missing. Meanwhile the subscriptions from `Wire` keep members and prepared marks up to
 * date on the same list. `Wire` should therefore come before `Run`, or changes during the join
 * would be missed.
 */
#include "scenes/multiplay/room/RoomWait.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Fields.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace MatchingPlay;

constexpr double kFinishNoticeSeconds = 3;

}  // namespace

std::vector<NetworkPlayer> MembersByEntrance(const NetworkRoom& room) {
    std::vector<NetworkPlayer> members = room.Members;
    // Stable, so members with the same entrance order keep the order in which the room lists them.
    std::ranges::stable_sort(members, {}, &NetworkPlayer::EntranceOrder);
    return members;
}

void RoomWait::Describe(Fields& fields) {
    fields.Required("roomMemberList", _roomMemberList);
    fields.Required("finishMatchingPopup", _finishMatchingPopup);
    fields.Optional("finishMatchingLabel", _finishMatchingLabel);
    fields.Optional("aloneMatchingPhrase", _aloneMatchingPhrase);
    fields.Required("friendMatchingTrigger", _friendMatchingTrigger);
    fields.Required("randomMatchingTrigger", _randomMatchingTrigger);
}

void RoomWait::Wire(Lifetime& flow) const {
    Merge(MatchingSystem::OnJoinRoom(), MatchingSystem::OnLeaveRoom())
        .Subscribe(flow, [this](const MatchingSystem::RoomChange& change) {
            // The list is replaced as a whole, yet `SetMembers` carries over the marks of those
            // who stay.
            _roomMemberList->SetMembers(MembersByEntrance(change.room));
        });
    MatchingSystem::OnChangeMatching().Subscribe(
        flow, [this](const MatchingCondition& condition) { ShowPrepared(condition); });
}

Task<> RoomWait::Run() const {
    Debug::Log("[Multi Play Game Flow] Join Multiplay Room");
    std::optional<MatchingCondition> condition = co_await MatchingSystem::Join();
    // Those who were prepared before the player came are told of in no broadcast.
    ShowPrepared(*condition);
    while (condition && !condition->IsClosed) condition = co_await RunRound(*std::move(condition));

    _roomMemberList->SetVisibleCounter(false);
    // Fewer than two members means that at most one player is in the room.
    if (MatchingSystem::Room().Members.size() < 2) _finishMatchingLabel->SetText(_aloneMatchingPhrase);
    // The list stays visible behind the notice and is hidden once the popup has finished.
    co_await _finishMatchingPopup->Execute(kFinishNoticeSeconds);
    CanvasGroupExtension::SetVisible(_roomMemberList, false);
}

Task<std::optional<MatchingCondition>> RoomWait::RunRound(MatchingCondition condition) const {
    _roomMemberList->SetMatching(condition.Method);
    // Another method has no countdown, and the missing answer ends the loop in `Run`.
    if (condition.Method != MatchingMethod::Random && condition.Method != MatchingMethod::Friend)
        co_return std::nullopt;

    const CancelSource round;
    // Gathering all members cancels the round, which ends the wait for the countdown below.
    const Subscription gathering = MatchingSystem::OnGatherMember().Subscribe([round] {
        Debug::Log("[Multi Play Game Flow] ルームに人がそろった");
        round.Cancel();
    });
    const Ref<TimerTrigger> countdown =
        condition.Method == MatchingMethod::Random ? _randomMatchingTrigger : _friendMatchingTrigger;
    countdown->Reset(condition.TimeoutSeconds(), /*skippable=*/true);

    // Gives whether the countdown was skipped, or fails with `Cancelled` when the members gather
    // first.
    const Task<bool> wasSkipped = countdown->OnTriggerNext().First(round.Token());
    if (co_await FailureOf<Cancelled>(wasSkipped)) {
        Debug::Log("[Multi Play Game Flow] マッチングが中断終了した");
        co_return std::nullopt;
    }
    // If the countdown runs out, false goes to the hub; an answer that is not closed starts
    // another round with its own method and timeout.
    co_return co_await MatchingSystem::WaitPrepared(wasSkipped.Result());
}

void RoomWait::ShowPrepared(const MatchingCondition& condition) const {
    // Any status but `Prepared` clears the mark, so a member who is no longer prepared loses it
    // too.
    for (const MatchingMember& member : condition.Members)
        _roomMemberList->SetPrepared(member.Player.PlayerIdentifier,
                                     member.Status == MatchingStatus::Prepared);
}

}  // namespace Zentile
