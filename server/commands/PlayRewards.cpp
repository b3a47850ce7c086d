/*
 * Gives a player what a play earns and writes the reply that tells of it. `RewardPlay` works out
 * the experience, then fills its reply, and filling it is what changes the player: the entries of
 * a braced list are evaluated in the order written, so levels come before boxes, match bonuses and
 * missions. `RewardOf` and `JudgementsOf` give nothing; they read back what was kept in the play's
 * file.
 */
#include "server/commands/PlayRewards.h"

#include "server/commands/Entries.h"
#include "server/rules/Growth.h"
#include "server/rules/Inventory.h"
#include "server/rules/Missions.h"

namespace Server {
namespace {

// The numbers are sent as "box_type", so changing one changes the reply.
enum class Box { Normal = 1, Bronze = 2, Silver = 3, Gold = 4 };

constexpr int kRatingS = 6;
constexpr std::size_t kPlaysBeforeReview = 20;

/// The experience that a play earns. A ticket that the player holds is used up to earn more, but not by a
/// skip, which has no id, nor at the highest level, where experience is worth nothing.
int TakeExperience(const Call& call, const Chart& chart, const Play& play) {
    // A chart of level 10 played with rating 6 earns 10 / 2 + 5 * 6 = 35.
    const int experience = chart.level / 2 + 5 * play.rating;
    const Item* ticket = Inventory::FindHeld(call.master, call.Me(), Ability::ExperienceTicket);
    // The number of levels is also the highest level, so a player whose level equals it cannot
    // grow.
    const bool canGrow = call.Me().level < std::ssize(call.master.levels);
    if (!ticket || play.id.empty() || !canGrow) return experience;
    Inventory::Pay(call.Me(), {ticket->id, 1});
    // The ticket's value is a percentage on top. Multiplying before dividing keeps the precision:
    // 35 with a ticket of 50 gives 35 * 150 / 100 = 52, rounded down.
    return experience * (100 + ticket->value) / 100;
}

// Boxes add up instead of replacing each other. With a stamina of 10, a full combo that is also a
// clear with rating 6 opens four boxes of 10, 20, 30 and 50 coins.
Json OpenBoxes(const Call& call, const Chart& chart, const Play& play) {
    constexpr int kByPlaying = 1;
    Json boxes = Json::array();
    const auto open = [&](Box box, ItemCount content) {
        // Coins that do not fit do not refuse the play. "count" still tells the box's whole
        // content, and "limit_flg" tells that some of it was over the limit.
        const int overflow = Inventory::Give(call.Me(), content);
        boxes.push_back({{"id", content.item},
                         {"count", content.count},
                         {"method", kByPlaying},
                         {"limit_flg", Bit(overflow > 0)},
                         {"box_type", box}});
    };
    open(Box::Normal, {Inventory::kFreeCoin, chart.stamina});
    if (play.isClear) open(Box::Bronze, {Inventory::kFreeCoin, chart.stamina * 2});
    if (play.rating >= kRatingS) open(Box::Silver, {Inventory::kFreeCoin, chart.stamina * 3});
    if (play.isFullCombo) open(Box::Gold, {Inventory::kFreeCoin, chart.stamina * 5});
    return boxes;
}

Json AdvanceMissions(const Call& call, const Play& play) {
    Json advanced = Json::array();
    const auto count = [&](Deed deed) {
        // `Missions::Count` records the deed and returns the missions it moved, so it must run
        // once per deed. A cleared full combo counts as three deeds.
        for (const Mission* mission : Missions::Count(call.master, call.Me(), deed, call.now)) {
            Json& entry = advanced.emplace_back(MissionEntry(call, *mission));
            // The flag is 1 only when the progress just written equals the quota: with a quota of
            // 3, at 3 but not at 2.
            entry["new_flag"] = Bit(entry["progress"] == mission->quota);
        }
    };
    count(Deed::Play);
    if (play.isClear) count(Deed::Clear);
    if (play.isFullCombo) count(Deed::FullCombo);
    return advanced;
}

/// Whoever played the match to its end gets each bonus that it has gained by now, all of the rarity that it
/// has reached.
Json GiveMatchBonuses(const Call& call, const std::string& room) {
    Json bonuses = Json::array();
    const std::optional<RoomReport> report = call.site.ReportOn(room);
    // The report has to be checked first, since an empty one has no finishers to look in.
    if (!report || !report->finishers.contains(call.Me().id)) return bonuses;
    const ItemCount bonus{Inventory::kFreeCoin, call.master.match.coinsPerBonus.at(report->rarity)};
    // Each bonus is given and listed by itself, so a count of 3 makes three equal entries.
    for (int given = 0; given < report->bonusCount; ++given) {
        Inventory::Give(call.Me(), bonus);
        bonuses.push_back({{"id", bonus.item}, {"count", bonus.count}, {"grade", report->rarity}});
    }
    return bonuses;
}

/// What a play's file holds under that key; null when the file is damaged.
Json Kept(const Call& call, const std::string& play, const char* key) {
    const std::string text = call.store.Find(Store::Shelf::Plays, play).value_or("");
    // With exceptions off, text that cannot be parsed gives a discarded value, which is not an
    // object. A file that was not found becomes empty text and ends the same way, as null.
    const Json file = Json::parse(text, nullptr, false);
    return file.is_object() ? file.value(key, Json()) : Json();
}

}  // namespace

Json RewardPlay(const Call& call, const OpenPlay& opened, const Play& play) {
    Player& me = call.Me();
    const bool earns = opened.mode == PlayMode::Arcade;
    // This runs before the reply is built because both "get_exp" and "up_lv" need the number.
    // Outside the arcade mode it is 0, and no ticket is used.
    const int experience = earns ? TakeExperience(call, opened.chart, play) : 0;
    return {
        {"get_exp", experience},
        {"up_lv", Growth::AddExperience(call.master, me, experience, call.now)},
        {"reward_list", earns ? OpenBoxes(call, opened.chart, play) : Json::array()},
        {"multi_reward_list", earns ? GiveMatchBonuses(call, opened.room) : Json::array()},
        {"mission_list", earns ? AdvanceMissions(call, play) : Json::array()},
        {"review_flag", Bit(play.isClear && !me.wasAskedForReview && me.plays.size() >= kPlaysBeforeReview)},
        {"result_time", call.now}};
}

Json RewardOf(const Call& call, const std::string& play) {
    const Json reward = Kept(call, play, "reward");
    Require(reward.is_object(), Refusals::kNotFound);
    return reward;
}

Json JudgementsOf(const Call& call, const std::string& play) {
    const Json judgements = Kept(call, play, "judgements");
    return judgements.is_array() ? judgements : Json::array();
}

}  // namespace Server
