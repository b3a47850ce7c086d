#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// From `Home`: opens an album, picks "First Light" at `Advance` and starts it alone. It ends as the scene
/// `Play` is entered.
Engine::Task<> ChooseSong(Tourist& tourist);

/// The main road: from `Home` through the choice, the play and its rewards, and back there.
Engine::Task<> ChooseAndPlay(Tourist& tourist);

}  // namespace Zentile::Tour
