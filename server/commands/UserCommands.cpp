/*
 * Answers the game's questions about players: profile, items, stamina, levels and past plays, and
 * carries out the two changes offered here, a new name and a stamina refill. Most handlers turn
 * the caller's record and the master data into JSON, and leave the arithmetic of stamina and
 * experience to Growth. The refill runs in three steps: pick the item, work out its points, then
 * pay for it and add them. The self profile is put together from the answers of other handlers, so
 * a change to their fields shows there as well.
 */
#include "server/commands/Commands.h"
#include "server/commands/PlayRewards.h"
#include "server/rules/Growth.h"
#include "server/rules/Inventory.h"
#include "server/rules/Names.h"

namespace Server {
namespace {

constexpr std::size_t kLongestName = 10;

// Shared by the player's own profile and the one shown to others, so whatever is added here
// becomes visible to everyone. The level cap is the number of entries in master.levels, which
// agrees with GetMsLevelInfo numbering those entries from 1.
Json ProfileOf(const Master& master, const Player& player) {
    return {{"player_id", player.id},
            {"name", player.name},
            {"comment", ""},
            {"lv", player.level},
            {"cap_lv", master.levels.size()},
            {"own_exp", player.experience},
            {"max_exp", Growth::ExperienceSpan(master, player)},
            {"regist_time", player.registeredAt},
            {"last_login_time", player.signedInAt},
            {"last_comment_time", player.registeredAt}};
}

// The recovery time is that of the next single point, not of a full refill: last updated at 1000
// with 300 seconds per point, it is 1300.
Json GetStaminaData(const Call& call) {
    const Stamina stamina = Growth::StaminaAt(call.master, call.Me(), call.now);
    return {{"stamina", stamina.points},
            {"max_stamina", Growth::StaminaCapacity(call.master, call.Me())},
            {"stamina_updated_time", stamina.updatedAt},
            {"stamina_recovery_time", stamina.updatedAt + call.master.stamina.secondsPerPoint}};
}

/// The currencies are listed even when they have run out: the game shows only what is listed.
Json GetUserItemData(const Call& call) {
    // Works on a copy, so the zero entries added for the answer do not end up in the player's
    // record. try_emplace leaves a count that exists alone and adds 0 otherwise; the loop takes
    // every id from kPaidBlock to kFreeCoin to be a currency.
    std::map<int, int> items = call.Me().items;
    for (int currency = Inventory::kPaidBlock; currency <= Inventory::kFreeCoin; ++currency)
        items.try_emplace(currency);
    return {{"item_list", ArrayOf(items, [](const auto& held) -> Json {
                 return {{"item_id", held.first}, {"count", held.second}, {"deadline", -1}};
             })}};
}

Json GetSelfProfile(const Call& call) {
    Json result = ProfileOf(call.master, call.Me());
    // update would overwrite fields of the same name, but the three parts share none; keep it so
    // when adding fields.
    result.update(GetStaminaData(call));
    result.update(GetUserItemData(call));
    return result;
}

// Unlike GetSelfProfile, this nests the profile under user_data and leaves out stamina and items.
Json GetProfile(const Call& call) {
    const Player& player =
        Existing(call.world.players, call.params.Text("player_id"), Refusals::kNoSuchPlayer);
    return {{"user_data", ProfileOf(call.master, player)}};
}

Json SetUserName(const Call& call) {
    call.Me().name = call.params.Text("name");
    Require(IsName(call.Me().name, kLongestName), Refusals::kBadName);
    // Charts carry their own copy of the author's name, so it has to be renewed in each chart of
    // this player or the old one would go on being shown.
    for (LabChart& chart : call.world.lab) {
        if (chart.author == call.Me().id) chart.authorName = call.Me().name;
    }
    return {};
}

// The meaning of value depends on item_kind: with 0 it is an ability, and a held item that has it
// is looked up; with 1 it is the id of an item. The second way does not look at what the player
// holds and leaves that to the payment.
const Item& RecoveryItem(const Call& call) {
    constexpr int kByAbility = 0, kById = 1;
    const int value = call.params.Int("value");
    if (call.params.Int("item_kind", kByAbility, kById) == kById) return Existing(call.master.items, value);
    const Item* held = Inventory::FindHeld(call.master, call.Me(), static_cast<Ability>(value));
    Require(held, Refusals::kShortOfItems);
    return *held;
}

// Ratio items restore a percentage of the capacity, rounded down: 50 percent of 45 is 2250 / 100,
// or 22 points. Other abilities throw, and as RecoveryStamina calls this before Pay, an unusable
// item is refused without being spent.
int PointsOf(const Item& item, int capacity) {
    switch (item.ability) {
        case Ability::Block:
        case Ability::Recovery: return item.value;
        case Ability::RatioRecovery: return capacity * item.value / 100;
        default: throw Refusals::kUnusable;
    }
}

Json RecoveryStamina(const Call& call) {
    const Item& item = RecoveryItem(call);
    const int points = PointsOf(item, Growth::StaminaCapacity(call.master, call.Me()));
    // Blocks are used up by the number that a refill costs, any other item one at a time.
    Inventory::Pay(call.Me(),
                   {item.id, item.ability == Ability::Block ? call.master.stamina.blocksPerRefill : 1});
    Growth::AddStamina(call.master, call.Me(), points, call.now);
    return {{"recovery_stamina", points}};
}

Json Affordability(const Call& call, int cost) {
    // Reads the stamina without the open play, where GetStaminaData uses StaminaAt, so the two
    // answers need not agree while a play is open.
    const Stamina stamina = Growth::StaminaWithoutOpenPlay(call.master, call.Me(), call.now);
    // A cost of 20 against 15 points gives a shortage of 5 and a flag of 0; against 25 points the
    // difference is negative and becomes 0, which sets the flag.
    const int shortage = std::max(0, cost - stamina.points);
    return {{"play_flg", Bit(shortage == 0)}, {"shortage_stamina", shortage}};
}

Json CheckStamina(const Call& call) {
    return Affordability(call, call.ChartNamed(call.params.Text("fumen_id")).stamina);
}

Json CheckRandomMatchingStamina(const Call& call) {
    return Affordability(call,
                         Existing(call.master.matchingBands, call.params.Int("random_matching_id")).stamina);
}

Json GetMsLevelInfo(const Call& call) {
    // The counter lives in the lambda, hence mutable, and relies on the levels being visited in
    // order: spans of 100 and 150 become levels 1 and 2.
    return {{"level_info_list", ArrayOf(call.master.levels, [level = 0](int span) mutable -> Json {
                 return {{"level", ++level}, {"required_exp", span}};
             })}};
}

Json GetRecitalIdList(const Call& call) {
    return {{"recital_id_list", ArrayOf(call.Me().plays, [](const Play& play) { return play.id; })}};
}

// The judgements are not part of the play and are fetched by its id.
Json RecordOf(const Call& call, const Play& play) {
    return {{"recital_id", play.id},
            {"fumen_id", play.chart},
            {"music_id", play.song},
            {"basic_score", play.basicScore},
            {"bonus_score", play.bonusScore},
            {"rating", play.rating},
            {"clear", play.isClear},
            {"combo", play.combo},
            {"fullcombo", play.isFullCombo},
            {"play_date", play.playedAt},
            {"judgements", JudgementsOf(call, play.id)}};
}

/// Each play is told once, and ids that are not the player's are passed over.
Json GetRecitalDataList(const Call& call) {
    // Collecting the ids in a set makes repeated ones count once. The answer then walks the
    // player's own plays, so it follows their order and not that of the request.
    std::set<std::string> asked;
    for (const Params& play : call.params.Objects("recital_id_list")) asked.insert(play.Text("recital_id"));
    return {{"recital_data_list", ArrayOf(call.Me().plays, [&](const Play& play) {
                 return asked.contains(play.id) ? RecordOf(call, play) : Json();
             })}};
}

}  // namespace

Commands UserCommands() {
    return {
        {"user.GetSelfProfile", GetSelfProfile},
        {"user.GetProfile", GetProfile},
        {"user.SetUserName", SetUserName},
        {"user.GetUserItemData", GetUserItemData},
        {"user.GetStaminaData", GetStaminaData},
        {"user.RecoveryStamina", RecoveryStamina},
        {"user.CheckStamina", CheckStamina},
        {"user.CheckRandomMatchingStamina", CheckRandomMatchingStamina},
        {"user.GetRecitalIdList", GetRecitalIdList},
        {"user.GetRecitalDataList", GetRecitalDataList},
        {"level.GetMsLevelInfo", GetMsLevelInfo},
    };
}

}  // namespace Server
