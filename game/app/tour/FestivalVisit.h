#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Goes from `Home` to the festival, hears one of its songs, enters it unless the player has already, and
/// returns. It does nothing while no festival is held.
Engine::Task<> VisitFestival(Tourist& tourist);

}  // namespace Zentile::Tour
