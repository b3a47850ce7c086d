#pragma once

#include <string>

#include "engine/base/EnumNames.h"

namespace Zentile {

/// What the player watches an advert for: more rewards after a play, stamina, or one play of a locked chart.
enum class AdvertiseMode { PromoteGift = 100, StaminaRecovery = 101, LockPlay = 102 };

/// The same three offers as the server grants them.
enum class BonusKind { Stamina = 1, Reward = 2, FreePlay = 3 };

inline std::span<const Engine::EnumName<BonusKind>> NamesOf(BonusKind) {
    using enum BonusKind;
    static constexpr Engine::EnumName<BonusKind> kNames[] = {
        {Stamina, "Stamina"}, {Reward, "Reward"}, {FreePlay, "FreePlay"}};
    return kNames;
}

/// The advert to show.
struct AdvertiseSource {
    AdvertiseMode Mode{};
    std::string AdmobIdentifier;   ///< The advert network's id of the unit.
    std::string EnterpriseSource;  ///< The game's own movie, for when the network has none.
};

}  // namespace Zentile
