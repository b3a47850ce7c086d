#pragma once

#include "server/state/World.h"

namespace Server {

/// Lets everything from which time is counted, and that was noted while the clock was ahead, count as noted
/// now. Otherwise stamina, login bonus, missions and the like would stand still until that day comes.
void FollowClock(World& world, Seconds now);

}  // namespace Server
