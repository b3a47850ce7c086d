/*
 * Keeps the judged points in a vector, in the order of their first judgement, while `_places` maps
 * note and point index to a slot in it.
 */
#include "play/judge/JudgedRecords.h"

#include <utility>

namespace Zentile {

const JudgedPlayPoint* JudgedRecords::Find(int note, int index) const {
    const auto place = _places.find({note, index});
    return place == _places.end() ? nullptr : &_points[place->second];
}

bool JudgedRecords::Put(const JudgedPlayPoint& point) {
    const auto [place, isNew] = _places.try_emplace({point.Note, point.PointIndex}, _points.size());
    if (isNew) _points.emplace_back();
    _points[place->second] = point;
    return isNew;
}

void JudgedRecords::RemoveJudgedAfter(std::int64_t position) {
    // Taking a point out would shift the slots behind it, so the kept ones are put again into
    // empty records.
    const JudgedRecords former = std::exchange(*this, {});
    for (const JudgedPlayPoint& point : former._points) {
        if (point.Result.JudgePosition <= position) Put(point);
    }
}

}  // namespace Zentile
