#pragma once

#include <functional>

namespace Engine {

/// A callback that is told how much of some work is done, 0 to 1: on the main thread, and never after the
/// work has ended. It may be empty. The work of a process service outlasts the scene that asked, so capture a
/// `Ref`, not `this`.
using ProgressSink = std::function<void(float)>;

}  // namespace Engine
