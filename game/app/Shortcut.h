#pragma once

#include "engine/task/Task.h"

namespace Zentile {

/// Goes straight to the chart or the match that the command line names, in place of the title. It is for
/// those who work on the play, so it asks nothing: it signs in, with a new player if need be, and fetches
/// what is missing. When that fails it logs why and leaves the rest to the title. Call it before the first
/// frame.
Engine::Task<> TakeShortcut();

}  // namespace Zentile
