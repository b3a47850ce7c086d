#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// From `Home` and back: hears a song of the festival, and enters unless the player has already. It does
/// nothing while no festival is held.
Engine::Task<> VisitFestival(Tourist& tourist);

}  // namespace Zentile::Tour
