#pragma once

#include <optional>
#include <span>

#include "engine/task/Task.h"

/// The record caches as a whole. `RecordCache.h` tells what they have in common.
namespace Zentile::Records {

/// At start-up, before the first frame: provides what the folders below ask of this one, which is the
/// `LocalStore`, the song pool's catalogue and the commands' look-ups of songs and charts.
void ProvideServices();

/// Makes the caches, and the other residents that read their files along with them. Called after
/// `ProvideServices`.
void CreateResidents();

/// The refresh of one cache.
struct Refill {
    Engine::Task<bool> (*reset)();
    /// The percentage that the title's bar moves to afterwards, if it moves.
    std::optional<int> progress = {};
};

/// The caches that are refreshed after every sign-in, in the order in which that must happen. They are all
/// but the festivals and the missions.
std::span<const Refill> Refills();

/// Makes each of the `Refills` once, where there is no player to ask for another try. Stops with false at the
/// first that fails.
Engine::Task<bool> ResetAll();

}  // namespace Zentile::Records
