#pragma once

#include <optional>
#include <string>

#include "engine/task/Task.h"

namespace Zentile {

/// Has the player sign in at that address in the browser, which launches the game with a code, and gives the
/// code. That brings the window to the front. A code counts once, and one from before this call does not.
/// Gives none when the browser does not open, or when the player presses the back key or comes back from the
/// browser without a code.
Engine::Task<std::optional<std::string>> SignInWithBrowser(std::string url);

}  // namespace Zentile
