#pragma once

#include "engine/task/Task.h"

namespace Zentile {

/// Opens a session for this device's player, registering a new one first if it has none. Throws
/// `Engine::Error` with the server's text when that is refused.
Engine::Task<> SignIn();

}  // namespace Zentile
