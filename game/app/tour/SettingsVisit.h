#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Moves the judge offset, saves it and takes it back. It begins and ends in the home scene.
Engine::Task<> TrySettings(Tourist& tourist);

}  // namespace Zentile::Tour
