#pragma once

#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile {

/// Spends a ticket on the rewards of the chosen chart, and shows them. A player without one is offered the
/// item exchange.
Engine::Task<> SkipPlay(PlayEntryParts& parts, PlaySelection chosen);

}  // namespace Zentile
