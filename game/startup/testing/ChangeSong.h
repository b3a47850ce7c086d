#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// Changes one number of one song in the service's song table, and has the game fetch that table:
/// `ChangeSong(rig, 1, "music_disable", 1)`.
void ChangeSong(SceneRig& rig, int music, const std::string& key, int value);

}  // namespace Zentile::Testing
