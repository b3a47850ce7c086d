#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// Has the service answer with a song table in which one number of one song is another, and the game fetch
/// that table: `ChangeSong(rig, 1, "music_disable", 1)`.
void ChangeSong(SceneRig& rig, int music, const std::string& key, int value);

}  // namespace Zentile::Testing
