#pragma once

#include "core/model/Record.h"
#include "core/model/store/ItemSpecification.h"

namespace Zentile::Lottery::Holdings {

// What the player has to pay a draw with.

/// The player's coins, paid and free together.
int Coins();

/// The first kind of ticket in the catalogue that pays for so many draws, if there is one.
Record<ItemSpecification> DrawTicketKind(int draws);

/// The player's tickets for so many draws, and their pick-up tickets. Both count only the first fitting kind
/// that the player holds.
int DrawTickets(int draws);
int PickupTickets();

int PickupTicketsOfAllKinds();

}  // namespace Zentile::Lottery::Holdings
