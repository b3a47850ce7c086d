#pragma once

#include "net/api/User.h"
#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile {

/// Waits for the server's word on the stamina for `chosen`, behind the loading popup. True when it suffices,
/// and the popup is then still open. Otherwise the refusal has been shown or the ways to recover offered, and
/// the caller ends whatever came of them.
Engine::Task<bool> HasStamina(PlayEntryParts& parts,
                              GameRequest::Reply<GameRequest::User::CheckedStaminaStatus> check,
                              AdvertOccasion occasion, PlaySelection chosen);

}  // namespace Zentile
