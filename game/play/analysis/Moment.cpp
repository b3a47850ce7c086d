/*
 * Groups a chart's judge points, already sorted by time, into one moment for each distinct time,
 * and adds the panels still held if asked to.
 */
#include "play/analysis/Moment.h"

#include <algorithm>
#include <map>

#include "play/analysis/PlayPoint.h"

namespace Zentile {
namespace {

void AddHeldPanels(Moment& moment, const std::map<Lane, Sector>& heldUntil) {
    for (const auto [lane, end] : heldUntil) {
        // Ended holds stay in the map, so the time decides. A lane with a judge point of its own
        // is not added again.
        if (end >= moment.timing && std::ranges::count(moment.lanes, lane) == 0) moment.lanes.push_back(lane);
    }
}

}  // namespace

std::vector<Moment> MomentsOf(const IFumenSequence& sequence, HeldPanels held) {
    const std::vector<PlayPoint> points = PlayPointsOf(sequence);
    std::vector<Moment> moments;
    std::map<Lane, Sector> heldUntil;
    for (auto point = points.begin(); point != points.end();) {
        Moment& moment = moments.emplace_back(Moment{point->Position});
        for (; point != points.end() && point->Position == moment.timing; ++point) {
            const INote& note = point->Note;
            moment.lanes.push_back(note.Lane);
            // A hold is entered once, at its start point.
            if (!note.IsLong() || point->Point != 0) continue;
            Sector& end = heldUntil.try_emplace(note.Lane, note.End()).first->second;
            // Should holds overlap on one lane, the later end counts.
            end = std::max(end, note.End());
        }
        if (held == HeldPanels::Counted) AddHeldPanels(moment, heldUntil);
    }
    return moments;
}

}  // namespace Zentile
