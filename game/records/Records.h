#pragma once

#include "engine/task/Task.h"

/// The record caches as a whole. `RecordCache.h` tells what they have in common.
namespace Zentile::Records {

/// At start-up, before the first frame: provides what the folders below ask of this one, which is the
/// `LocalStore` and the commands' look-ups of songs and charts.
void ProvideServices();

/// Then: makes the caches, and the other residents that read their files along with them.
void CreateResidents();

/// After sign-in: refreshes, one after the other, the caches that the title sequence does, in its order. That
/// is all but the festivals and the missions. Stops with false at the first that fails.
Engine::Task<bool> ResetAll();

}  // namespace Zentile::Records
