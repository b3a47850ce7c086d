#pragma once

#include "core/util/SerializableGuid.h"
#include "net/api/Reply.h"

namespace Zentile {

/// Waits for the start of a play, alone or in a match, and gives its session. The stamina may be spent
/// although no session came, so it is refreshed before the player is told of a failure.
GameRequest::Reply<SerializableGuid> OpenPlay(GameRequest::Reply<SerializableGuid> start);

}  // namespace Zentile
