/*
 * Puts a second player into the room of the rig's player and leaves them to a manner drawn by the
 * dice. SendInRival waits for the entry with the clock standing still, then starts PlayAlong and
 * returns without awaiting it. From then on the rival acts while the caller runs frames.
 */
#include "app/testing/shaker/Rival.h"

#include "engine/task/Waits.h"
#include "matching/testing/HubPartner.h"
#include "ui/FailureOf.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;
using Rival = std::shared_ptr<Testing::HubPartner>;

// The dice draw from these by number, so the count in SendInRival must match, and the journal
// shows the number: 2 is VanishesInTheSong.
enum class Manner { Finishes, NeverFinishes, VanishesInTheSong, NeverGetsReady };

Task<> Join(Rival rival, Server::Seat seat) {
    co_await (seat.band ? rival->JoinBand(seat.band) : rival->JoinRandomRoom(seat.song));
}

// The rival is taken by value, since the task outlives its caller and must keep the partner alive.
Task<> PlayAlong(Rival rival, Manner manner) {
    constexpr double kLongerThanAMatch = 300;
    if (manner != Manner::NeverGetsReady) {
        co_await rival->GetReady();
        co_await WaitUntil([&] { return rival->HasHeard("OnRequestStart") || rival->HasHeard("Error"); });
        co_await rival->Hub().SendScore(450'000);
        co_await WaitRealSeconds(30);
    }
    if (manner == Manner::VanishesInTheSong) co_return;
    if (manner == Manner::Finishes) co_await rival->Finish(800'000);
    // Keeps the partner in existence, so that one who never finishes or never gets ready still
    // holds a place.
    co_await WaitRealSeconds(kLongerThanAMatch);
}

}  // namespace

void SendInRival(Testing::SceneRig& rig, Pace& pace, Journal& journal, Dice& dice) {
    const Server::Seat seat = rig.StoredPlayer().seat;
    if (seat.isForFriends) return;

    const auto manner = static_cast<Manner>(dice.Below(4));
    journal.Note("    a rival of manner {} joins", static_cast<int>(manner));
    const Rival rival = std::make_shared<Testing::HubPartner>(rig.service, "ライバル");
    // What becomes of the rival is not what is tested.
    const auto joining = FailureOf(Join(rival, seat));
    pace.StandStillWhile([&] { return joining.IsPending(); });
    if (!joining.Result()) FailureOf(PlayAlong(rival, manner));
}

}  // namespace Zentile::Shaker
