#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Plays the tutorial from wherever it starts until the home has been entered, touching every note on time.
Engine::Task<> TakeTutorial(Tourist& tourist);

}  // namespace Zentile::Tour
