/*
 * Brings other players into rooms, either into the one where the rig's player sits or into a new
 * one hosted by a friend. Join and OpenRoom choose a partner and start its entry; Accompany awaits
 * that entry and then lets PlayAlong run on by itself. A partner lives on through the shared
 * pointer that its task holds.
 */
#include "app/testing/shaker/Rivals.h"

#include "engine/task/Waits.h"
#include "server/Search.h"
#include "server/Secrets.h"
#include "ui/failure/FailureOf.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;
using Testing::HubPartner;

enum class Manner { Finishes, NeverFinishes, VanishesInTheSong, NeverGetsReady };

Task<> Enter(HubPartner& rival, const Server::Seat& seat) {
    if (seat.isForFriends) return rival.JoinFriendRoom(seat.room, seat.song);
    return seat.band ? rival.JoinBand(seat.band) : rival.JoinRandomRoom(seat.song);
}

/// A room closes once everybody in it is ready, so whoever is alone must not be.
Task<> AwaitCompany(std::shared_ptr<HubPartner> rival) {
    // An entry that ends in " 1" leaves the rival alone, and so does having heard nothing yet. Any
    // other message ends the wait, be it an entry that ends in " 2" or an error.
    const auto isOwnEntry = [](const std::string& heard) {
        return heard.starts_with("OnJoin") && heard.ends_with(" 1");
    };
    co_await WaitUntil([&] { return !std::ranges::all_of(rival->TakeHeard(), isOwnEntry); });
}

Task<> PlayAlong(std::shared_ptr<HubPartner> rival, Manner manner) {
    constexpr double kLongerThanAMatch = 300;
    co_await AwaitCompany(rival);
    if (manner != Manner::NeverGetsReady) {
        co_await rival->GetReady();
        co_await WaitUntil([&] { return rival->HasHeard("OnRequestStart") || rival->HasHeard("Error"); });
        co_await rival->Hub().SendScore(450'000);
        co_await WaitRealSeconds(30);
    }
    // Returning gives up the task's hold on the partner, while the long wait below keeps the
    // others present.
    if (manner == Manner::VanishesInTheSong) co_return;
    if (manner == Manner::Finishes) co_await rival->Finish(800'000);
    co_await WaitRealSeconds(kLongerThanAMatch);
}

}  // namespace

void Rivals::Join() {
    const Server::Seat seat = _rig.StoredPlayer().seat;
    const Rival rival = seat.isForFriends ? Friend() : Stranger();
    // Without friends there is nobody to enter a friends' room, and nothing happens.
    if (rival) Accompany(rival, Enter(*rival, seat));
}

void Rivals::OpenRoom() {
    constexpr int kSongOfEverybody = 1;
    if (const Rival host = Friend()) Accompany(host, host->CreateFriendRoom(kSongOfEverybody));
}

Rivals::Rival Rivals::Stranger() const {
    return std::make_shared<HubPartner>(_rig.service, "ライバル");
}

Rivals::Rival Rivals::Friend() const {
    const std::vector<Server::Acquaintance> friends = _rig.StoredPlayer().friends;
    if (friends.empty()) return nullptr;
    // The service keeps only a session's digest, so one can be made up.
    const std::string id = _dice.OneOf(friends).id, session = "session-of-" + id;
    // The digest must be in place before the partner uses the session. It replaces the friend's
    // former one, and the friend must exist among the world's players.
    _rig.service.Change([&](Server::World& world) {
        Server::FindById(world.players, id)->sessionDigest = Server::Secrets::Digest(session);
    });
    return std::make_shared<HubPartner>(_rig.service, id, session);
}

void Rivals::Accompany(Rival rival, Task<> entry) {
    // What becomes of the rival is not what is tested.
    const auto entering = FailureOf(std::move(entry));
    _pace.StandStillWhile([&] { return entering.IsPending(); });
    // The result is the failure, if there was one.
    const bool isIn = !entering.Result();
    // The manner is drawn even for a rival who was turned away, so the dice move on equally in
    // both cases.
    const auto manner = static_cast<Manner>(_dice.Below(4));
    _journal.Note("    a rival of manner {} {}", static_cast<int>(manner), isIn ? "is in" : "is turned away");
    if (isIn) PlayAlong(std::move(rival), manner).IgnoreFailure();
}

}  // namespace Zentile::Shaker
