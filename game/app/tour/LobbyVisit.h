#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Each of these begins and ends in the lobby.
Engine::Task<> TryLobby(Tourist& tourist);
Engine::Task<> TrySettings(Tourist& tourist);

}  // namespace Zentile::Tour
