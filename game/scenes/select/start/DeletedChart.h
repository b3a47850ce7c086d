#pragma once

#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile {

/// Call this with the server's answer to a request about the chosen chart, before the player is told of it.
/// When the server no longer knows a chart that a player has made, the song's official chart is chosen in its
/// place, and the bookmarks are refreshed. The play-mode popup closes, so that the next press does not
/// start what the player has not seen.
Engine::Task<> LeaveDeletedChart(PlayEntryParts& parts, PlaySelection chosen, Net::StatusCode answer);

}  // namespace Zentile
