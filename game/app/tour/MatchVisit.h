#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// From `Home` and back: a random match with a second process of the game, each on a chart of its own. It
/// takes a minute and a half, since a match runs in real time.
Engine::Task<> VisitMatch(Tourist& tourist);

/// The part of that second process, whose shortcut is taking it into the room.
Engine::Task<> BePartner(Tourist& tourist);

}  // namespace Zentile::Tour
