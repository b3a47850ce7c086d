#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Goes from the home scene to the present box and empties it, looks at the profile, and returns.
Engine::Task<> VisitMenu(Tourist& tourist);

}  // namespace Zentile::Tour
