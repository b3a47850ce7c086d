#pragma once

#include <map>
#include <span>
#include <vector>

#include "core/chart/JudgedPlayPoint.h"

namespace Zentile {

/// The judged points of one play, at most one for each point of a note, in the order in which they were judged.
class JudgedRecords {
public:
    /// Null while the point is not judged. Valid until the records change.
    const JudgedPlayPoint* Find(int note, int index) const;
    std::span<const JudgedPlayPoint> Points() const { return _points; }

    /// Adds the record, or replaces that of the same point where it stands. Tells whether it was new.
    bool Put(const JudgedPlayPoint& point);
    /// Forgets what was judged later than the song position, in ms.
    void RemoveJudgedAfter(std::int64_t position);

private:
    std::vector<JudgedPlayPoint> _points;
    std::map<std::pair<int, int>, std::size_t> _places;
};

}  // namespace Zentile
