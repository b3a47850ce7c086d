#pragma once

#include "play/session/SessionPlayer.h"

namespace Zentile {

/// Gives the session the player's offsets, volume and touch range. For as long as `owner` lives the session
/// then judges only while its song runs.
void ApplyPlaySettings(SessionPlayer& session, Engine::Lifetime& owner);

}  // namespace Zentile
