#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Taps through whatever the home scene has just begun to greet the player with: stamp sheets, tips or news.
Engine::Task<> ArriveHome(Tourist& tourist);
/// Each of these begins and ends in the home scene, with nothing open.
Engine::Task<> TryMissions(Tourist& tourist);
Engine::Task<> TryPlusHome(Tourist& tourist);

}  // namespace Zentile::Tour
