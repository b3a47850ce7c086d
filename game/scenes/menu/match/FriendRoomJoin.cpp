#include "scenes/menu/match/FriendRoomJoin.h"

#include "core/scene/LockGuard.h"
#include "net/api/Matching.h"
#include "net/api/Stage.h"
#include "net/api/User.h"
#include "shared/stamina/MatchEntry.h"

namespace Zentile {

using namespace Engine;

namespace {

using Chart = Record<FumenSpecification>;

/// Whether the player has the stamina for the chart, and still wants to join. It is false also after a
/// recovery: the player then confirms the chart again.
Task<bool> MayEnter(StaminaRecovery recovery, Ref<Popup> chooser, Chart chart) {
    // No loading popup covers the check, so the player may have closed the chooser, opened it again for
    // another friend, and even left the scene.
    bool wasClosed = false;
    const Subscription closing = chooser->OnClosed().Subscribe([&] { wasClosed = true; });
    const auto status = co_await GameRequest::User::CheckStamina(chart->Identifier);
    if (!co_await recovery.popups.Accept(status)) co_return false;
    if (wasClosed || !chooser->IsVisible()) co_return false;
    if (status.Contents.IsSufficient) co_return true;
    const RecoveryStaminaAction action = co_await OfferRecovery(recovery, status.Contents.Shortage);
    if (action == RecoveryStaminaAction::Purchase) co_await VisitShop(recovery.alert);
    co_return false;
}

Task<> EnterRoom(EntryPopups popups, std::string roomId, int song, Chart chart) {
    popups.loading->Open();
    const auto seat = co_await GameRequest::Matching::JoinFriendRoom(roomId, song);
    if (!co_await popups.Accept(seat)) co_return;
    const MultiplayRoom room = *seat.Contents;
    if (!co_await MatchEntry::TakeSeat(popups, room)) co_return;

    const Request::MultiPlayCommand match{
        .Fumen = chart, .PlayCategory = MusicPlayCategory::Arcade, .Room = room};
    co_await MatchEntry::StartMatch(
        popups,
        GameRequest::Stage::StartMultiStage(song, chart->Identifier, room.Identifier,
                                            GameRequest::PlayEntryMode::Action),
        match);
}

Task<> JoinUnderLock(FriendRoomJoin join, Record<FriendSpecification> host, Chart chart) {
    const MutexLock lock = co_await LockGuard::Lock(join.mutex);
    if (!co_await MayEnter(join.recovery, join.chooser, chart)) co_return;
    co_await EnterRoom(join.recovery.popups, host->PlayingRoomId(), host->PlayingMusic()->Identifier, chart);
}

}  // namespace

Task<> JoinRoomOf(FriendRoomJoin join, Record<FriendSpecification> host, Record<FumenSpecification> chart) {
    return MatchEntry::Guard(join.recovery.popups, join.matchingErrorTable, JoinUnderLock(join, host, chart),
                             MatchEntry::Wording::OfException);
}

}  // namespace Zentile
