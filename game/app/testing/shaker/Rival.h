#pragma once

#include "app/testing/shaker/Pace.h"

namespace Zentile::Shaker {

/// Has another player join the room in which the rig's player sits, and returns when they are in or were
/// turned away. They then play along, hold everybody up, or vanish, as the dice say.
void SendInRival(Testing::SceneRig& rig, Pace& pace, Journal& journal, Dice& dice);

}  // namespace Zentile::Shaker
