#pragma once

#include <vector>

#include "core/model/player/LevelProperty.h"
#include "core/model/player/MissionSpecification.h"
#include "core/model/store/BonusRarity.h"
#include "core/model/store/ItemDropTransaction.h"
#include "core/util/Parser.h"
#include "engine/time/DateTime.h"

namespace Zentile::GameRequest::Stage {

/// A mission that a play advanced. It has no group, comment or rewards.
struct MissionResultSpecification : MissionSpecification {
    bool IsNew = false;
};

/// What a single play earned.
struct PlayReward {
    Engine::DateTime PlayDate;        ///< When the song was played, by the server's clock.
    LevelProperty AcquisitionGrowth;  ///< The levels gained and the experience earned.
    std::vector<ItemDropTransaction<RewardBoxRarity>> ItemDrops;
    /// What a match's shared bonus earned, when its play was resumed alone.
    std::vector<ItemDropTransaction<MatchingPlay::BonusRarity>> CooperationBonusRewards;
    bool IsDisplayableReview = false;  ///< The player is to be asked for a store review now.
    RecordList<MissionResultSpecification> UpdatedMissions;

    static Record<PlayReward> Read(Parser result);
};

/// What a match earned: all that a `PlayReward` holds, and the rewards of the shared bonus.
struct MultiPlayReward {
    Engine::DateTime PlayDate;
    LevelProperty AcquisitionGrowth;
    std::vector<ItemDropTransaction<RewardBoxRarity>> Rewards;
    std::vector<ItemDropTransaction<MatchingPlay::BonusRarity>> CooperationBonusRewards;
    bool IsDisplayableReview = false;
    RecordList<MissionResultSpecification> UpdatedMissions;

    static Record<MultiPlayReward> Read(Parser result);
};

}  // namespace Zentile::GameRequest::Stage
