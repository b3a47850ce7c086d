#pragma once

#include <cstdint>
#include <span>

#include "core/chart/Judgement.h"
#include "core/chart/Lane.h"
#include "core/util/Parser.h"
#include "engine/data/Json.h"

namespace Zentile {

/// One judgement of a play. A play has at most one for each pair of `Note` and `PointIndex`.
struct JudgedPlayPoint {
    /// The note's identifier in its chart.
    int Note = 0;
    Zentile::Lane Lane = Zentile::Lane::Lane0;
    /// 0 for a tap or the start of a hold, 1 for the end of a hold.
    int PointIndex = 0;
    /// The point's own time, in ms.
    std::int64_t Position = 0;
    JudgeResult Result;

    bool operator==(const JudgedPlayPoint&) const = default;
};

/// The form in which judged points are stored, and in which the server hands back past plays. A play's result
/// is sent in another.
namespace JudgedPlayPointSupport {

Engine::JsonObject ToDictionary(const JudgedPlayPoint& point);
Engine::JsonArray ToDictionaries(std::span<const JudgedPlayPoint> points);

/// Reads a point from the form that `ToDictionary` gives. A member that is missing or no integer reads as 0,
/// and the lane and the judgement are not checked.
JudgedPlayPoint ToJudgedPlayPoint(Parser table);

}  // namespace JudgedPlayPointSupport
}  // namespace Zentile
