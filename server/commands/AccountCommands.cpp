/*
 * Creates players and opens and closes their sessions. Regist makes a player and hands out a
 * token, SignIn trades that token for a new session, and SignOut ends the session. The world keeps
 * only digests of token, session and device, so a lookup digests what the client sent and
 * compares. Handlers open to anybody run without a current player and must find or make one in the
 * world themselves.
 */
#include <fmt/core.h>

#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/rules/Inventory.h"
#include "server/rules/Presents.h"

namespace Server {
namespace {

/// An unused id in the printed form, in which the game submits the nine digits that a friend types.
std::string NewPlayerId(const World& world) {
    while (true) {
        const auto group = [] { return Secrets::RandomBelow(1000); };
        // Groups are padded with zeros: 7, 42 and 915 give ZADE-007-042-915. An id already in use
        // leads to another draw.
        const std::string id = fmt::format("ZADE-{:03}-{:03}-{:03}", group(), group(), group());
        if (!FindById(world.players, id)) return id;
    }
}

Player MakePlayer(const Call& call) {
    const NewPlayer& start = call.master.newPlayer;
    // Stamina starts at full capacity as of now, and the music player's period is counted in days
    // from now.
    Player player{.id = NewPlayerId(call.world),
                  .name = start.name,
                  .registeredAt = call.now,
                  .stamina = {call.master.stamina.capacity, call.now},
                  .packs = {start.packs.begin(), start.packs.end()},
                  .musicPlayerUntil = call.now + start.musicPlayerDays * kDay,
                  .settings = start.settings,
                  .matchingSettings = start.matchingSettings};
    // Items and presents go through the same rules as later ones, which need a player that already
    // exists.
    for (const ItemCount& items : start.items) Inventory::Give(player, items);
    for (const Gift& gift : start.presents) Presents::Send(player, gift, call.now);
    for (const int song : start.songs) {
        // Marks the chart of each listed difficulty as won at the moment of registration.
        for (const ChartKind kind : kDifficulties) player.wonCharts[OfficialChartId(song, kind)] = call.now;
    }
    return player;
}

Json IssueDeviceID(const Call&) {
    return {{"device_id", Secrets::NewGuid()}};
}

Json Regist(const Call& call) {
    const std::string token = Secrets::NewToken();
    // The id is drawn before the player joins the list, so it is compared with the others only.
    Player& player = call.world.players.emplace_back(MakePlayer(call));
    player.tokenDigest = Secrets::Digest(token);
    return {{"token", token}, {"player_id", player.id}};
}

/// Ends the player's earlier session, and a play that another device left open.
Json SignIn(const Call& call) {
    const std::string token = call.params.Text("token");
    // Searches by digest, as the token itself is not stored.
    const auto player = std::ranges::find(call.world.players, Secrets::Digest(token), &Player::tokenDigest);
    Require(player != call.world.players.end(), Refusals::kUnknownAccount);
    const std::string session = Secrets::NewToken();
    const std::string device = Secrets::Digest(call.params.Text("device_id"));
    // Stores the new digest and compares the old one in a single step. Signing in again on the
    // same device therefore leaves an open play as it is.
    if (std::exchange(player->deviceDigest, device) != device) player->openPlay = {};
    // The time is 0 until the first sign-in, so "user_create" is 1 just once.
    const bool isFirst = std::exchange(player->signedInAt, call.now) == 0;
    // Overwriting the digest is what ends the earlier session: its id no longer matches any
    // player.
    player->sessionDigest = Secrets::Digest(session);
    player->seat = {};
    return {{"token", token},
            {"player_id", player->id},
            {"ssid", session},
            {"user_create", Bit(isFirst)},
            {"transit", {{"varnex_id", 1}}}};
}

Json SignOut(const Call& call) {
    // An empty text matches no session, because a digest always has 64 digits.
    call.Me().sessionDigest.clear();
    return {{"ssid", ""}};
}

}  // namespace

Commands AccountCommands() {
    return {
        {"account.IssueDeviceID", IssueDeviceID, Access::Anybody},
        {"account.Regist", Regist, Access::Anybody},
        {"account.SignIn", SignIn, Access::Anybody},
        {"account.SignOut", SignOut},
        // This service neither tracks nor pushes, so it keeps neither id.
        {"account.RegistAdId", Acknowledge, Access::Anybody},
        {"account.RegistDeviceToken", Acknowledge},
    };
}

}  // namespace Server
