#pragma once

#include "scenes/select/start/PlayEntryParts.h"
#include "scenes/select/start/PlayStyleMode.h"

namespace Zentile {

/// Turns the choice in the play-mode popup into a play of the chosen chart. It ends with a change of scene or
/// with a message.
Engine::Task<> StartPlay(PlayEntryParts& parts, PlaySelection chosen, PlayStyleMode style);

}  // namespace Zentile
