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

JudgedPlayPoint JudgedPlayPointSupport::ToJudgedPlayPoint(const JsonObject& table) {
    const auto wide = [&](std::string_view key) {
        const Json* member = table.Find(key);
        return member && member->As<std::int64_t>() ? *member->As<std::int64_t>() : 0;
    };
    const auto narrow = [&](std::string_view key) { return static_cast<int>(wide(key)); };
    return {
        .Note = narrow("note"),
        .Lane = static_cast<Lane>(narrow("lane")),
        .PointIndex = narrow("index"),
        .Position = wide("timing"),
        .Result = {static_cast<Judgement>(narrow("judge")), wide("difference"), wide("judge_point_timing")}};
}

}  // namespace Zentile
