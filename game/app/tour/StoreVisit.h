#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Goes from the home scene into the Plus mode's store, hears a song of a pack, buys it, and returns home.
Engine::Task<> VisitStore(Tourist& tourist);

}  // namespace Zentile::Tour
