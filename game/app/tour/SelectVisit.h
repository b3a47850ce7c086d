#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// From `Home`: opens an album, picks "First Light" at `Advance` and starts it alone. It ends as the scene
/// `Play` is entered.
Engine::Task<> ChooseSong(Tourist& tourist);

}  // namespace Zentile::Tour
