#pragma once

#include <utility>
#include <vector>

#include "core/chart/JudgedPlayPoint.h"
#include "core/util/OrderedMap.h"

namespace Zentile {

/// The judged points of one play, at most one for each point of a note.
class JudgedRecords {
public:
    /// The judgement of a note's point; null while it is not judged. The pointer is valid until the records
    /// change.
    const JudgedPlayPoint* Find(int note, int index) const { return _points.Find(Key(note, index)); }

    /// All judged points, in the order in which they were judged.
    std::vector<JudgedPlayPoint> Points() const {
        std::vector<JudgedPlayPoint> points;
        for (const auto& [_, point] : _points) points.push_back(point);
        return points;
    }

    /// Adds the record, or replaces that of the same point where it stands.
    void Put(const JudgedPlayPoint& point) { _points.Put({point.Note, point.PointIndex}, point); }

    /// Forgets what was judged later than the song position, in ms.
    void RemoveJudgedAfter(std::int64_t position) {
        for (const auto& [_, point] : std::exchange(_points, {})) {
            if (point.Result.JudgePosition <= position) Put(point);
        }
    }

private:
    using Key = std::pair<int, int>;

    OrderedMap<Key, JudgedPlayPoint> _points;
};

}  // namespace Zentile
