#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// From wherever the tutorial starts until the home has been entered, with every note touched on time.
Engine::Task<> TakeTutorial(Tourist& tourist);

}  // namespace Zentile::Tour
