#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// From the first frame until the start screen has gone.
Engine::Task<> WatchStart(Tourist& tourist);
/// Each of these begins and ends in the lobby.
Engine::Task<> TryLobby(Tourist& tourist);
Engine::Task<> TrySettings(Tourist& tourist);

}  // namespace Zentile::Tour
