#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Goes from `Home` to the Lab, makes a chart in the editor, uploads it and finds it in the ranking. Then
/// plays it from the song selection, and returns.
Engine::Task<> VisitLab(Tourist& tourist);

}  // namespace Zentile::Tour
