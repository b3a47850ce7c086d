#pragma once

#include "core/model/store/ItemPacket.h"

namespace Zentile {

enum class RewardBoxRarity { None = 0, Normal, Bronze, Silver, Gold };

/// One reward of a play, with the rarity of the box it came in.
template <class Rank>
struct ItemDropTransaction {
    ItemPacket AcquisitionPacket;
    int OverflowCount = 0;  ///< How much overflows: above 0 when the player cannot hold all of the reward.
    Rank Rarity{};
};

}  // namespace Zentile
