#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Begins in the editor with a new chart, taps notes along to the song, and returns to the Lab with the draft
/// saved.
Engine::Task<> TryEditor(Tourist& tourist);

}  // namespace Zentile::Tour
