#pragma once

#include <optional>
#include <string>

#include "engine/task/Task.h"

namespace Zentile {

/// Waits for the code with which a sign-in in the browser launches the game, and takes it, so that it counts
/// once. Gives none when the player comes back from the browser without one.
Engine::Task<std::optional<std::string>> AwaitSignInCode();

}  // namespace Zentile
