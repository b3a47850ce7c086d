#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Shaker {

/// Makes the rig's signed-in player one who has been there for long: past the tutorial, rich in every item,
/// with a history of plays and a friend, and asked by others to be theirs too. That friend has an account of
/// the ID service, with which the device can take over theirs.
void MakeVeteran(Testing::SceneRig& rig);

}  // namespace Zentile::Shaker
