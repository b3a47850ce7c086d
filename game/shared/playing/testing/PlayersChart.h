#pragma once

#include "play/chart/FumenData.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The record of a chart with these notes, which another player has just published in the Lab.
Record<FumenSpecification> PlayersChart(SceneRig& rig, int song, const FumenData& notes);

}  // namespace Zentile::Testing
