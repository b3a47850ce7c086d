/*
 * Checks ToText and Format against texts written out in full. Most tests pass a table of Case rows
 * to Expect, which formats each value and compares; the rules for places in a pattern are tested
 * through Format itself.
 */
#include "engine/locale/Formatter.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Errors.h"

namespace Engine::Formatter {
namespace {

struct Case {
    Argument value;
    const char* format;
    const char* text;
};

void Expect(std::initializer_list<Case> cases) {
    // EXPECT_EQ goes on after a failure, so one run reports all failing rows, each with its
    // format.
    for (const Case& each : cases) EXPECT_EQ(ToText(each.value, each.format), each.text) << each.format;
}

TEST(Formatter, RoundsHalvesAwayFromZeroAsTheNumberIsWritten) {
    // The nearest double to 2.675 and the nearest float to 1.005 lie slightly below them, so
    // rounding the binary values would give 2.67 and 1.00.
    Expect({{6.25f, "F1", "6.3"},
            {-6.25, "F1", "-6.3"},
            {2.5, "F0", "3"},
            {2.675, "F2", "2.68"},
            {1.005f, "F2", "1.01"},
            {99.96, "F1", "100.0"},
            {-0.04, "F1", "0.0"},
            {7, "F2", "7.00"},
            {0.8f, "P0", "80%"},
            {0.145f, "P0", "15%"},
            {0.0005, "P1", "0.1%"},
            {1, "P1", "100.0%"}});
}

TEST(Formatter, PadsGroupsAndWritesHexadecimal) {
    // In 999.5 the carry adds a digit, and the comma has to follow it.
    Expect({{42, "D4", "0042"},
            {-42, "D4", "-0042"},
            {123456, "D4", "123456"},
            {0, "#,0", "0"},
            {999, "#,0", "999"},
            {-1234567, "#,0", "-1,234,567"},
            {999.5, "#,0", "1,000"},
            {std::numeric_limits<std::int64_t>::min(), "N0", "-9,223,372,036,854,775,808"},
            {7, "00", "07"},
            {1.5, "0.0#", "1.5"},
            {48879, "X", "BEEF"},
            {10, "x2", "0a"},
            {-1, "X", "FFFFFFFF"}});
}

TEST(Formatter, WritesASingleAsShortAsReadsBack) {
    // The sum is a neighbour of the float nearest 0.7, so it needs eight digits to read back the
    // same.
    Expect({{9.7f, "", "9.7"},
            {120.0f, "", "120"},
            {0.1f + 0.6f, "", "0.70000005"},
            {-0.0f, "", "0"},
            {std::numeric_limits<float>::quiet_NaN(), "F1", "NaN"}});
}

TEST(Formatter, WritesDatesInTheirOwnOffsetAndInJapanese) {
    // The second argument is the offset in seconds, here nine hours, which is why offset 0 below
    // shows 14:05 as 05:05.
    const DateTime afternoon = DateTime::FromCivil({2026, 3, 7, 14, 5, 9, 40}, 9 * 3600);
    const DateTime midnight = DateTime::FromCivil({2026, 11, 1, 0, 30}, 9 * 3600);
    Expect({{afternoon, "g", "2026/03/07 14:05"},
            {midnight, "g", "2026/11/01 0:30"},
            {afternoon, "yyyy/M/d(ddd) H:mmまで", "2026/3/7(土) 14:05まで"},
            {midnight, "dddd", "日曜日"},
            {afternoon.WithOffset(0), "MM/dd HH:mm", "03/07 05:05"},
            {afternoon, "yyyyMMddhhmmss", "20260307020509"},
            {midnight, "hh", "12"},
            {afternoon, "ss.fff 'ms' \\d", "09.040 ms d"}});
}

TEST(Formatter, WritesDurationsWithoutSignOrLargerUnits) {
    // 3725 seconds are 1 h 2 min 5 s; the hour has no field and is dropped, not added to the
    // minutes.
    Expect({{Duration{299.9}, "mm\\:ss", "04:59"},
            {Duration{3725}, "mm\\:ss", "02:05"},
            {Duration{-65}, "mm\\:ss", "01:05"}});
}

TEST(Formatter, FillsPlacesAndKeepsWhatIsNone) {
    EXPECT_EQ(Format("{1}を{0:#,0}個、{1}!", 1200, std::string("石")), "石を1,200個、石!");
    // After "{{" gives one brace, "{0:D2}" is a place, and the "}}" left over gives the closing
    // brace.
    EXPECT_EQ(Format("{{0}} {{{0:D2}}}", 5), "{0} {05}");
    // Only the first colon separates index and format, so the format here is "HH:mm".
    EXPECT_EQ(Format("{0:HH:mm}", DateTime::FromUnixSeconds(3660)), "01:01");
    // The argument's own "{0}" is not filled again, and index 3 has no argument.
    EXPECT_EQ(Format("[{0}|{3:F1}]", "{0}"), "[{0}|]");
    EXPECT_EQ(Format("{name} } {0"), "{name} } {0");
    EXPECT_THROW(Format("{0:D4}", 1.5), FormatError);
    EXPECT_THROW(Format("{0:F-1}", 1), FormatError);
}

}  // namespace
}  // namespace Engine::Formatter
