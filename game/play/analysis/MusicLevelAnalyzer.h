#pragma once

#include "play/analysis/Moment.h"

/// Estimates how hard a chart is from its notes alone, for charts that players make.
namespace Zentile::MusicLevelAnalyzer {

/// What a level is made of. The first three, added up, are divided by the length.
struct Points {
    /// How many panels are pressed together, and how irregular their shapes are.
    float touch = 0;
    /// How far the hands travel.
    float move = 0;
    /// How far they travel in little time.
    float speed = 0;
    float length = 0;

    /// The level before it is cut to a whole number in range; not finite for a chart without length.
    double LevelPoint() const;
};

Points Analyze(const IFumenSequence& sequence, HeldPanels held);

/// The chart's level, from 1 to 10. A hold counts at every moment while it is held.
int CalculateLevel(const IFumenSequence& sequence);
/// The chart's level, from 1 to 10, when a hold counts only at its start and its end.
int EstimateLevel(const IFumenSequence& sequence);

}  // namespace Zentile::MusicLevelAnalyzer
