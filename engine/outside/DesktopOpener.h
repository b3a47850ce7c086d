#pragma once

#include <string>
#include "engine/base/Result.h"
#include "engine/task/Task.h"

namespace Engine {

/// Hands an address to the desktop's opener, the program `xdg-open`. Fails when that is missing, or gives up
/// within half a minute. One that runs for longer has become the browser itself.
Task<Result<>> OpenOnDesktop(std::string url);

}  // namespace Engine
