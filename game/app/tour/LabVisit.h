#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// From `Home` and back: makes a chart in the editor, uploads it, and finds it in the ranking.
Engine::Task<> VisitLab(Tourist& tourist);

}  // namespace Zentile::Tour
