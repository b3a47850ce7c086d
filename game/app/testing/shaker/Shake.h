#pragma once

#include <map>
#include <optional>
#include <string>

#include "core/scene/ActivityScene.h"

namespace Zentile::Shaker {

struct Report {
    int actions = 0;
    std::map<ActivityScene, int> entries;
    /// How many plays have a result that the service has stored.
    int finishedPlays = 0;
    /// How often the game's copies were compared with the service's.
    int audits = 0;
    /// What was wrong, with the seed, the last actions and the place of a picture. The first ends the run.
    std::optional<std::string> finding;
};

/// Lets a `RandomPlayer` loose on the whole game for at least that many actions, while the service is up to
/// `Mischief`. Every third seed is a new player on an empty device, and the others are rich veterans. Half of
/// the seeds meet a service that leaves out whatever says nothing.
///
/// A finding is an error in the log, a dead end, a double tap that decides what nobody could read, a command
/// that passes for the repeat of another, or a copy in the game that still differs from the service's some
/// ten seconds after the line was there. At the end the service behaves, and the player has to get home.
///
/// The journal is "build/<preset>/pictures/shaker/<seed>.log". A seed fixes the player's and the service's
/// dice but not the lottery's, nor the frame in which a thread's work ends, so a second run may part from the
/// first.
Report Shake(unsigned seed, int actions);

}  // namespace Zentile::Shaker
