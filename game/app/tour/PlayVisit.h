#pragma once

#include "app/tour/Tourist.h"
#include "core/chart/Lane.h"

namespace Zentile::Tour {

/// Plays the song from the play scene's start to its result, touching every note on time.
Engine::Task<> PlaySong(Tourist& tourist);

/// Taps from the result through the rewards, until the play scene has been left.
Engine::Task<> TakeRewards(Tourist& tourist);

/// The object path of a lane's panel, in the play field whose path is `field`.
std::string PanelOf(std::string_view field, Lane lane);

}  // namespace Zentile::Tour
