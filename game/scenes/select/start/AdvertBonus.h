#pragma once

#include "core/util/TaskExtend.h"
#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile::AdvertBonus {

/// Asks whether the player will watch an advert for the bonus, and plays one while the scene's music is
/// silent. True when it has earned its reward; the loading popup is then open, for the claim. A failure has
/// been shown.
Engine::Task<bool> Earn(PlayEntryParts& parts, AdvertOccasion occasion, Record<Music> taken);

/// Sends the claim until `isGranted` accepts a reply, with a message between the tries, and gives what was
/// granted. There is no other way out: the player has watched the advert.
template <class Request, class Predicate>
auto Claim(PlayEntryParts& parts, Request request, Predicate isGranted) {
    return TaskExtend::PromiseSucceessful(
        std::move(request), std::move(isGranted), [](const auto& reply) { return reply.Contents; },
        [retry = parts.confirmRetryProcessPopup](const auto&) { return retry->Open(); });
}

}  // namespace Zentile::AdvertBonus
