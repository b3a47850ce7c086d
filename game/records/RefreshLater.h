#pragma once

#include <vector>

#include "records/RecordCache.h"

/// The memory of what the game shows and knows to be out of date.
///
/// A command has changed what the service holds, or may have, and the line is gone. So the caches are
/// refreshed later: with the next reply to any command, or when ten seconds have passed, for as long as it
/// takes. The player never waits for it. The title scene, where everything is refreshed, begins anew.
///
/// This also decides when a payment, or another act, that got no answer is forgotten: once the player is in
/// another scene and no cache is overdue. Until then the same act counts as its repeat and is not paid again.
/// From then on it is another, since the player has seen what became of the first. An act that the player is
/// told was done is forgotten at that moment.
namespace Zentile {

/// Called once, at start-up.
void StartRefreshingLater();

/// Refreshes the caches now, in their order. From the first that cannot be had, they are refreshed later, as
/// waiting for each would only keep the player. So are all when the last command has found the line gone.
Engine::Task<> RefreshNowOrLater(std::vector<CacheReset> caches);

/// Whether the cache is still to be refreshed later, and may show what the service does not have.
bool IsOverdue(CacheReset cache);

}  // namespace Zentile
