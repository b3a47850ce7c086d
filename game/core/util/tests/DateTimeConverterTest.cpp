/*
 * Checks the conversions between seconds, zoned dates and texts against a test clock set to one
 * fixed zone.
 */
#include "core/util/DateTimeConverter.h"

#include <gtest/gtest.h>

#include "engine/testing/TestApplication.h"

using namespace Engine;

namespace Zentile::DateTimeConverter {
namespace {

struct DateTimeConverterTest : testing::Test {
    // Berlin is one hour ahead of UTC in winter and two in summer, so the expected values do not
    // depend on the machine's zone.
    DateTimeConverterTest() { app.clock.SetLocalZone(TimeZone("Europe/Berlin")); }

    Testing::TestApplication app;
};

TEST_F(DateTimeConverterTest, ShowsAnInstantWithTheOffsetItsZoneHadThen) {
    EXPECT_EQ(ToLocalizedDateTime(0).Civil(), (CivilTime{1970, 1, 1, 1}));
    // The last second before the clocks go forward; the next one shows 3:00, as the hour from 2:00
    // is skipped.
    EXPECT_EQ(ToLocalizedDateTime(1'774'745'999).Civil(), (CivilTime{2026, 3, 29, 1, 59, 59}));
    EXPECT_EQ(ToLocalizedDateTime(1'774'746'000).Civil(), (CivilTime{2026, 3, 29, 3}));
    // The first second of the year 10000 in UTC.
    EXPECT_THROW(ToLocalizedDateTime(253'402'300'800), OutOfRangeError);
}

TEST_F(DateTimeConverterTest, OnlyANegativeDeadlineIsNone) {
    // A negative value is lost and comes back as -1, whereas the plain conversion below keeps -5.
    EXPECT_EQ(Serialize(ToPositiveLocalizedDateTime(-5)), -1);
    EXPECT_EQ(Serialize(ToPositiveLocalizedDateTime(0)), 0);
    EXPECT_EQ(Serialize(ToLocalizedDateTime(-5)), -5);
}

TEST_F(DateTimeConverterTest, ReadsTheYearFirstAndTakesATextWithoutOffsetAsLocal) {
    const std::tuple<const char*, CivilTime, int> cases[] = {
        {"2026-01-02", {2026, 1, 2}, 60},
        {" 2026/7/2 9:30 ", {2026, 7, 2, 9, 30}, 120},
        {"2026-01-02T03:04:05.25Z", {2026, 1, 2, 3, 4, 5, 250}, 0},
        {"2026-01-02 03:04:05 +09:00", {2026, 1, 2, 3, 4, 5}, 540},
        {"2026-01-02T03:04:05-0330", {2026, 1, 2, 3, 4, 5}, -210},
    };
    for (const auto& [text, civil, offsetMinutes] : cases) {
        const auto date = Parse(text);
        ASSERT_TRUE(date) << text;
        EXPECT_EQ(date->Civil(), civil) << text;
        EXPECT_EQ(date->OffsetSeconds(), offsetMinutes * 60) << text;
    }
    // The last two are well-formed, but their instants leave the years 1 to 9999 in UTC: local
    // midnight in Berlin falls in the year before, and 23:59 at -01:00 is 0:59 of the next day.
    for (const char* text : {"", "01/02/2026", "2026-02-30", "2026-01-02 24:00", "2026-01-02 soon",
                             "0001-01-01", "9999-12-31 23:59-01:00"}) {
        EXPECT_FALSE(Parse(text)) << text;
    }
}

}  // namespace
}  // namespace Zentile::DateTimeConverter
