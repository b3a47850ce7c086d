#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Shaker {

/// Makes the rig's signed-in player one who has been there for long: past the tutorial, rich in every item,
/// and asked by others to be their friend.
void MakeVeteran(Testing::SceneRig& rig);

}  // namespace Zentile::Shaker
