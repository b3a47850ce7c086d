#pragma once

#include <string>

#include "core/model/Accessibility.h"
#include "core/model/Record.h"

namespace Zentile {

/// What an item does.
enum class ItemAbility {
    None = 0,
    ZBlock = 1,  ///< The premium currency.
    Coin = 3,
    Recovery = 200,       ///< Restores stamina by an amount.
    RatioRecovery = 201,  ///< Restores stamina by a share of the capacity.
    GachaTicket = 300,
    PickupGachaTicket = 301,
    PlaySkipTicket = 400,
    BoostExperimentTicket = 500,  ///< Raises the experience that is earned.
    MusicPlayerTicket = 600,
};

/// A kind of thing that a player can own, spend or receive.
struct ItemSpecification {
    int Identifier = 0;
    ItemAbility Ability{};
    int Value = 0;  ///< The amount of the ability; for a lottery ticket, the draws it pays for.
    std::string Name;
    std::string Comment;
    std::string IconPath;
    Zentile::Accessibility Accessibility{};
};

}  // namespace Zentile
