#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// Replaces the game's songs by that many made-up ones, with the ids from 1, three charts each, and titles
/// that are too long for a row. The player has that many plays on them.
void StockLibrary(SceneRig& rig, int songs, int plays);

}  // namespace Zentile::Testing
