#pragma once

#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile {

/// Enters a match on a chart that the server picks within a band of levels, which is the id of a
/// `RandomMatchingMethod`.
Engine::Task<> MatchByLevel(PlayEntryParts& parts, int band);

}  // namespace Zentile
