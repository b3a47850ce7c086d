#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Goes from `Home` into a random match with a second process of the game, each on a chart of its own, and
/// returns. It takes a minute and a half, since a match runs in real time.
Engine::Task<> VisitMatch(Tourist& tourist);

/// Plays the part of that second process, which the command line's shortcut is taking into the room.
Engine::Task<> BePartner(Tourist& tourist);

}  // namespace Zentile::Tour
