/*
 * Collects the judge points note by note and sorts them stably by time, so that points of one time
 * keep their notes' order.
 */
#include "play/analysis/PlayPoint.h"

#include <algorithm>

namespace Zentile {

std::vector<PlayPoint> PlayPointsOf(const IFumenSequence& sequence) {
    std::vector<PlayPoint> points;
    for (const INote& note : sequence.Notes()) {
        int index = 0;
        for (const Sector timing : note.JudgeTimings()) points.push_back({note, index++, timing});
    }
    std::ranges::stable_sort(points, {}, &PlayPoint::Position);
    return points;
}

}  // namespace Zentile
