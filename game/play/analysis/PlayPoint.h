#pragma once

#include <vector>

#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// One judge point of a chart.
struct PlayPoint {
    INote Note;
    /// The point's place among the note's judge timings: 0 for a tap or the start of a hold, 1 for the end of
    /// a hold.
    int Point = 0;
    Sector Position;
};

/// Every judge point of the chart in time order; those of one time in the order of their notes.
std::vector<PlayPoint> PlayPointsOf(const IFumenSequence& sequence);

}  // namespace Zentile
