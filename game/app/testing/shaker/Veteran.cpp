/*
 * Turns a freshly signed-in player into a veteran by way of the test service. `MakeVeteran` first
 * has `MeetOthers` create the other players and the friendship, then rewrites every player in the
 * service's world at once, and last has the game fetch its records anew. The order counts: players
 * created after the rewrite would stay beginners.
 */
#include "app/testing/shaker/Veteran.h"

#include <nlohmann/json.hpp>

#include "engine/time/Time.h"
#include "matching/testing/HubPartner.h"
#include "net/api/Friend.h"
#include "records/store/ItemAttributeRecords.h"
#include "server/Secrets.h"
#include "server/Site.h"
#include "server/rules/Inventory.h"
#include "server/testing/LogInAtLinkPage.h"

namespace Zentile::Shaker {
namespace {

using Testing::HubPartner;
using Testing::SceneRig;

void LinkToIdService(SceneRig& rig, const HubPartner& player) {
    const std::string page = rig.service.Url() + std::string(Server::Site::kLinkPath);
    const std::string address = rig.Await(Server::Testing::LogInAtLinkPage(page));
    // The code is whatever follows the first '=' of the address: "page?code=abc" gives "abc". The
    // command goes out under the friend's session, so the link is theirs and not the rig player's.
    rig.service.Command("transit.AssociateVarnexId", {{"code", address.substr(address.find('=') + 1)}},
                        player.Session());
}

void MeetOthers(SceneRig& rig) {
    // The player can find the first ones and ask them; the next ones ask the player.
    for (const char* name : {"あさひ", "すばる", "れん"}) HubPartner(rig.service, name);
    for (const char* name : {"あおい", "かえで"})
        HubPartner(rig.service, name).RequestFriendship(rig.PlayerId());

    HubPartner friendOfOld(rig.service, "そら");
    friendOfOld.RequestFriendship(rig.PlayerId());
    // The game itself accepts, as the rig's player, so that player must be signed in and the
    // request must already have been made.
    rig.Await(GameRequest::Friend::PermitFriend(friendOfOld.PlayerId()));
    LinkToIdService(rig, friendOfOld);
}

/// The game asks for a store review after the twentieth play.
std::vector<Server::Play> History() {
    constexpr int kPlays = 19, kSong = 1;
    const Server::Seconds now = Engine::Time::UtcNow().UnixSeconds();
    std::vector<Server::Play> plays;
    for (int number = 1; number <= kPlays; ++number) {
        // Later plays score higher: number 19 has 190,000 points and lies 19 seconds after the
        // same time yesterday.
        plays.push_back({.id = Server::Secrets::NewGuid(),
                         .chart = Server::OfficialChartId(kSong, Server::ChartKind::Basic),
                         .song = kSong,
                         .basicScore = 10'000 * number,
                         .isClear = true,
                         .playedAt = now - Server::kDay + number});
    }
    return plays;
}

}  // namespace

void MakeVeteran(SceneRig& rig) {
    MeetOthers(rig);
    // The others are veterans too, since the device may take over the friend's account.
    rig.service.Change([](Server::World& world) {
        for (Server::Player& player : world.players) {
            player.tutorial = {{600, 255, ""}};
            player.level = 12;
            // A new history for each player, so that no two of them share the id of a play.
            player.plays = History();
            for (const auto& item : ItemAttributeRecords::Items()) player.items[item->Identifier] = 5;
            player.items[Server::Inventory::kPaidBlock] = 9000;
            player.items[Server::Inventory::kFreeCoin] = 9000;
        }
    });
    // The change went past the game, whose own copies are out of date until now.
    rig.RefreshRecords();
}

}  // namespace Zentile::Shaker
