#pragma once

#include "app/tour/Tourist.h"
#include "core/chart/Lane.h"

namespace Zentile::Tour {

/// From the play scene's start to its result, with every note touched on time.
Engine::Task<> PlaySong(Tourist& tourist);

/// From the result through the rewards, until the play scene has been left.
Engine::Task<> TakeRewards(Tourist& tourist);

/// The path of a panel of the field at that path.
std::string PanelOf(std::string_view field, Lane lane);

}  // namespace Zentile::Tour
