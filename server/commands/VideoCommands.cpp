/*
 * Hands out bonuses for watching adverts: stamina, a second helping of a play's coins, or a free
 * play. CheckVideoTerm shows what is on offer and GetChanceTimeBonus grants it, both judging by
 * IsOffered, so the game is not shown an offer by one rule and refused by another. The daily
 * counts and the play that can be rewarded sit in the player's advertBonuses.
 */
#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/commands/PlayRewards.h"
#include "server/rules/Growth.h"
#include "server/rules/Inventory.h"
#include "server/rules/Unlocks.h"

namespace Server {
namespace {

// The numbers are sent to the game, arrive as kind and serve as keys of the daily counts. A new
// bonus also needs a place in CheckVideoTerm's list, in the range that GetChanceTimeBonus accepts
// and in its dispatch.
enum class Bonus { Stamina = 1, Reward = 2, FreePlay = 3 };

// Holds for each kind separately, so a player can take up to nine bonuses a day.
constexpr int kTimesADay = 3;
constexpr int kStaminaBonus = 15;

/// How many bonuses of each kind the player has taken today.
std::map<int, int> TakenToday(const Call& call) {
    const AdvertBonuses& bonuses = call.Me().advertBonuses;
    // Counts of an earlier day are treated as none without being cleared; they are replaced when
    // the next bonus is taken.
    return bonuses.day == DayOf(call.now) ? bonuses.counts : std::map<int, int>();
}

bool IsOffered(const Call& call, Bonus bonus) {
    if (ValueIn(TakenToday(call), static_cast<int>(bonus)) >= kTimesADay) return false;
    const std::string& play = call.Me().advertBonuses.rewardablePlay;
    // A reward is tied to one play, which the request must name. The test for empty keeps a
    // missing target from matching when no play is waiting.
    return bonus != Bonus::Reward || (!play.empty() && play == call.params.TextOrNone("target_data"));
}

Json CheckVideoTerm(const Call& call) {
    Json offers;
    for (const Bonus bonus : {Bonus::Stamina, Bonus::Reward, Bonus::FreePlay})
        offers[std::to_string(static_cast<int>(bonus))] = {{"kind", bonus},
                                                           {"disp_flg", Bit(IsOffered(call, bonus))}};
    return offers;
}

Json GetAdList(const Call& call) {
    return {{"ad_identifier", ""}, {"ad_url", call.site.advertMovie}};
}

Json GetVideoURL(const Call& call) {
    return {{"signedManifesto", GetAdList(call)["ad_url"]}, {"token", ""}};
}

Json GiveStamina(const Call& call) {
    Growth::AddStamina(call.master, call.Me(), kStaminaBonus, call.now);
    return {{"recovery_stamina", kStaminaBonus}};
}

/// The coins of the play's boxes, and of the bonuses that its match shared, are given once more.
Json GiveReward(const Call& call) {
    // Taking the id out of the record means that the same play cannot be rewarded again, as
    // IsOffered then finds it empty.
    const std::string play = std::exchange(call.Me().advertBonuses.rewardablePlay, {});
    const Json reward = RewardOf(call, play);
    for (const char* list : {"reward_list", "multi_reward_list"}) {
        for (const Json& gift : reward.at(list)) {
            if (gift.at("id") == Inventory::kFreeCoin)
                Inventory::Give(call.Me(), {Inventory::kFreeCoin, gift.at("count").get<int>()});
        }
    }
    return {};
}

/// A free play costs nothing, and its chart may be locked.
Json GiveFreePlay(const Call& call) {
    // Here target_data names a chart, while for a reward it names a play.
    const Chart& chart = call.ChartNamed(call.params.Text("target_data"));
    Require(Unlocks::IsOnOffer(call.master, chart), Refusals::kLocked);
    Growth::PayForPlay(call.master, call.Me(), 0, call.now);
    call.Me().openPlay = {.id = Secrets::NewGuid(), .chart = chart};
    return {{"recital_id", call.Me().openPlay.id}};
}

Json GetChanceTimeBonus(const Call& call) {
    const int kind = call.params.Int("kind", 1, 3);
    const auto bonus = static_cast<Bonus>(kind);
    Require(IsOffered(call, bonus), Refusals::kNotOffered);
    AdvertBonuses& bonuses = call.Me().advertBonuses;
    // The counts must be settled before the day: with today's date set first, TakenToday would
    // pass off old counts as today's. After three bonuses yesterday, the first one today leaves a
    // count of 1.
    bonuses.counts = TakenToday(call);
    bonuses.day = DayOf(call.now);
    ++bonuses.counts[kind];
    if (bonus == Bonus::Stamina) return GiveStamina(call);
    return bonus == Bonus::Reward ? GiveReward(call) : GiveFreePlay(call);
}

}  // namespace

Commands VideoCommands() {
    return {
        {"video.CheckVideoTerm", CheckVideoTerm},
        {"video.GetAdList", GetAdList},
        {"video.GetVideoURL", GetVideoURL},
        {"video.GetChanceTimeBonus", GetChanceTimeBonus},
    };
}

}  // namespace Server
