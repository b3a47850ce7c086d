/*
 * Checks that a judged point survives the way to JSON text and back, and how unfit members are
 * read.
 */
#include "core/chart/JudgedPlayPoint.h"

#include <gtest/gtest.h>

namespace Zentile {
namespace {

using namespace Engine;
using namespace JudgedPlayPointSupport;

JudgedPlayPoint Read(std::string_view text) {
    // The text must hold a JSON object, as both results are dereferenced at once.
    return ToJudgedPlayPoint(*Json::Parse(text)->As<JsonObject>());
}

TEST(JudgedPlayPoint, TravelsAsATableOfNumbers) {
    const JudgedPlayPoint point{12, Lane::Lane6, 1, 41500, {Judgement::LateGood, 95, 41595}};
    const std::string text = Json(ToDictionary(point)).ToText();
    EXPECT_EQ(text, R"({"note":12,"index":1,"lane":6,"timing":41500,"judge":7,"difference":95,)"
                    R"("judge_point_timing":41595})");
    EXPECT_EQ(Read(text), point);
}

TEST(JudgedPlayPoint, BadMembersReadAsZeroAndOnlyTimesAreWide) {
    // 4294967299 is 2^32 + 3: the note keeps only its low 32 bits, 3, while the timing keeps the
    // whole number.
    EXPECT_EQ(Read(R"({"judge":"7","difference":1.5,"timing":4294967299,"note":4294967299})"),
              (JudgedPlayPoint{.Note = 3, .Position = 4294967299, .Result = {}}));
}

}  // namespace
}  // namespace Zentile
