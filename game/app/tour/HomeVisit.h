#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Taps through whatever the home scene has just begun to greet the player with: stamp sheets, tips or news.
Engine::Task<> ArriveHome(Tourist& tourist);
/// Visits the missions. It begins and ends in the home scene, with nothing open.
Engine::Task<> TryMissions(Tourist& tourist);
/// Goes from the home scene to the Plus mode's home, by way of the song list to which the mode's button
/// leads.
Engine::Task<> EnterPlusHome(Tourist& tourist);

}  // namespace Zentile::Tour
