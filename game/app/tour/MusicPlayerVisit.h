#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Opens an album, downloads it unless it is stored, and listens. It begins and ends in the home scene.
Engine::Task<> TryMusicPlayer(Tourist& tourist);

}  // namespace Zentile::Tour
