#pragma once

#include "core/chart/PlayDifficulty.h"

namespace Zentile {

/// The difficulty under which a player's chart of that level, from 1 to 10, is shown.
constexpr PlayDifficulty DifficultyOfLevel(int level) {
    if (level <= 3) return PlayDifficulty::Basic;
    return level <= 6 ? PlayDifficulty::Advance : PlayDifficulty::Extreme;
}

}  // namespace Zentile
