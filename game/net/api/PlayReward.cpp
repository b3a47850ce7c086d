/*
 * Turns the result of a play into what the player earned: growth, dropped items, the shared bonus
 * and the missions that moved on. A match's reward is read through the single play's reader and
 * then copied field by field, so both understand the same keys in the same way.
 */
#include "net/api/PlayReward.h"

#include "net/api/Mission.h"

namespace Zentile::GameRequest::Stage {
namespace {

ItemDropTransaction<RewardBoxRarity> ReadBox(Parser entry) {
    return {
        .AcquisitionPacket = {entry.Int("id"), entry.Int("count"), entry.Enum<AcquisitionMethod>("method")},
        .OverflowCount = entry.Int("limit_flg"),
        .Rarity = entry.Enum<RewardBoxRarity>("box_type"),
    };
}

// A bonus names no acquisition method and no overflow, unlike a box, so those two fields keep
// their defaults.
ItemDropTransaction<MatchingPlay::BonusRarity> ReadBonus(Parser entry) {
    return {
        .AcquisitionPacket = {entry.Int("id"), entry.Int("count")},
        .Rarity = entry.Enum<MatchingPlay::BonusRarity>("grade"),
    };
}

// The braces fill the base part first, with what `ReadProgress` gives, and then `IsNew`, so their
// order must follow the struct.
Record<MissionResultSpecification> ReadMission(Parser entry) {
    return MakeRecord<MissionResultSpecification>({Mission::ReadProgress(entry), entry.Int("new_flag") > 0});
}

}  // namespace

Record<PlayReward> PlayReward::Read(Parser result) {
    return MakeRecord<PlayReward>({
        .PlayDate = result.Date("result_time"),
        .AcquisitionGrowth = {.Level = result.Int("up_lv"), .Experience = result.Int("get_exp")},
        .ItemDrops = result.Objects("reward_list", ReadBox),
        .CooperationBonusRewards = result.Objects("multi_reward_list", ReadBonus),
        .IsDisplayableReview = result.Int("review_flag") > 0,
        .UpdatedMissions = result.Objects("mission_list", ReadMission),
    });
}

// A key is read in one place, `PlayReward::Read`, but a field added there reaches a match only if
// it is also copied here. `ItemDrops` becomes `Rewards`; the other names stay the same.
Record<MultiPlayReward> MultiPlayReward::Read(Parser result) {
    const auto own = PlayReward::Read(result);
    return MakeRecord<MultiPlayReward>({
        .PlayDate = own->PlayDate,
        .AcquisitionGrowth = own->AcquisitionGrowth,
        .Rewards = own->ItemDrops,
        .CooperationBonusRewards = own->CooperationBonusRewards,
        .IsDisplayableReview = own->IsDisplayableReview,
        .UpdatedMissions = own->UpdatedMissions,
    });
}

}  // namespace Zentile::GameRequest::Stage
