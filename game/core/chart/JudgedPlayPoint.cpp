#include "core/chart/JudgedPlayPoint.h"

#include "core/util/Parser.h"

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

JudgedPlayPoint JudgedPlayPointSupport::ToJudgedPlayPoint(const JsonObject& table) {
    const Parser parser(table);
    return {.Note = parser.Int("note"),
            .Lane = parser.Enum<Lane>("lane"),
            .PointIndex = parser.Int("index"),
            .Position = parser.Long("timing"),
            .Result = {parser.Enum<Judgement>("judge"), parser.Long("difference"),
                       parser.Long("judge_point_timing")}};
}

}  // namespace Zentile
