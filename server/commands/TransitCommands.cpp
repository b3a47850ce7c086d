#include <fmt/core.h>

#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/rules/Inventory.h"

namespace Server {
namespace {

constexpr int kMostTransfers = 99;

Identity& IdentityOfCode(const Call& call) {
    const std::string digest = Secrets::Digest(call.params.Text("code"));
    const auto found = std::ranges::find(call.world.identities, digest, &Identity::codeDigest);
    Require(found != call.world.identities.end() && call.now < found->codeExpiresAt, Refusals::kBadCode);
    return *found;
}

Player& LinkedPlayer(const Call& call) {
    return Existing(call.world.players, IdentityOfCode(call).player, Refusals::kNotLinked);
}

/// The game adds its own parameters to the query of this address.
Json GetVarnexIdURL(const Call& call) {
    return {{"url", call.site.At(Site::kLinkPath) + "?client=zentile"}};
}

/// Asks whether a link may take the place of others. The identity's player would stay on the former device
/// for good, and whoever logs in on a new device often wants that very player back.
std::string QuestionBefore(const Call& call, const Identity& identity, bool isLinked) {
    const Player* former = FindById(call.world.players, identity.player);
    if (!former) return "これまでの連携は解除されます。よろしいですか？";
    return fmt::format(
        "このIDは、次のアカウントと連携しています。\n\n{}\n{}\n\n"
        "連携先を変えると、もう引き継げなくなります。\nこのアカウントで遊ぶには、「いいえ」を選び、\n"
        "タイトルの「引き継ぎ」でログインしてください。\n\n{}連携先を、いまのアカウントに変えますか？",
        former->name, former->id, isLinked ? "いまのアカウントの、\nこれまでの連携は解除されます。\n\n" : "");
}

/// An identity has one player and a player one identity; a link that would undo another needs confirming.
Json AssociateVarnexId(const Call& call) {
    Identity& identity = IdentityOfCode(call);
    const auto former = std::ranges::find(call.world.identities, call.Me().id, &Identity::player);
    const bool wasLinked = former != call.world.identities.end();
    const bool undoesLink = identity.player != call.Me().id && (wasLinked || !identity.player.empty());
    if (undoesLink && call.params.Int("overwrite") != 1)
        return {{"overwrite_confirm", 1}, {"overwrite_message", QuestionBefore(call, identity, wasLinked)}};
    if (wasLinked) former->player.clear();
    identity.player = call.Me().id;
    identity.codeDigest.clear();
    return {{"overwrite_confirm", 0}, {"overwrite_message", ""}};
}

Json ReserveVarnexId(const Call& call) {
    const Player& player = LinkedPlayer(call);
    return {{"player_id", player.id},
            {"name", player.name},
            {"vm_block_amounts", ValueIn(player.items, Inventory::kPaidBlock)},
            {"vm_block_amounts_free", ValueIn(player.items, Inventory::kFreeBlock)},
            {"vm_coin_amounts", ValueIn(player.items, Inventory::kPaidCoin)},
            {"vm_coin_amounts_free", ValueIn(player.items, Inventory::kFreeCoin)},
            {"transit_count", player.transfers},
            {"max_transit_count", kMostTransfers}};
}

/// The former device loses its token and its session.
Json CompleteVarnexId(const Call& call) {
    Player& player = LinkedPlayer(call);
    Require(player.id == call.params.Text("player_id"), Refusals::kNotLinked);
    Require(++player.transfers <= kMostTransfers, Refusals::kLimitReached);
    const std::string token = Secrets::NewToken();
    player.tokenDigest = Secrets::Digest(token);
    player.sessionDigest.clear();
    IdentityOfCode(call).codeDigest.clear();
    return {{"player_id", player.id}, {"token", token}};
}

}  // namespace

Commands TransitCommands() {
    return {
        {"transit.GetVarnexIdURL", GetVarnexIdURL, Access::Anybody},
        {"transit.AssociateVarnexId", AssociateVarnexId},
        {"transit.ReserveVarnexId", ReserveVarnexId, Access::Anybody},
        {"transit.CompleteVarnexId", CompleteVarnexId, Access::Anybody},
    };
}

}  // namespace Server
