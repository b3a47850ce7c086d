/*
 * Turns judged points into JSON tables and back. Writer and reader share nothing but the key
 * names, so a key changed in one must change in the other, and points already stored under the old
 * name would no longer be read.
 */
#include "core/chart/JudgedPlayPoint.h"

using namespace Engine;

namespace Zentile {

JsonObject JudgedPlayPointSupport::ToDictionary(const JudgedPlayPoint& point) {
    return {{"note", point.Note},
            {"index", point.PointIndex},
            {"lane", point.Lane},
            {"timing", point.Position},
            {"judge", point.Result.Judgement},
            {"difference", point.Result.JudgeError},
            {"judge_point_timing", point.Result.JudgePosition}};
}

JsonArray JudgedPlayPointSupport::ToDictionaries(std::span<const JudgedPlayPoint> points) {
    JsonArray tables;
    for (const JudgedPlayPoint& point : points) tables.emplace_back(ToDictionary(point));
    return tables;
}

JudgedPlayPoint JudgedPlayPointSupport::ToJudgedPlayPoint(Parser table) {
    // `Result` is filled by position: judgement, error, then judge position. The last two have the
    // same type, so the compiler would not notice if they were swapped.
    return {.Note = table.Int("note"),
            .Lane = table.Enum<Lane>("lane"),
            .PointIndex = table.Int("index"),
            .Position = table.Long("timing"),
            .Result = {table.Enum<Judgement>("judge"), table.Long("difference"),
                       table.Long("judge_point_timing")}};
}

}  // namespace Zentile
