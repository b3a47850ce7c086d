/*
 * Checks the conversion between instants and civil times through real zones, and the limits of the
 * range.
 */
#include "engine/time/DateTime.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Errors.h"
#include "engine/time/TimeZone.h"

namespace Engine {
namespace {

// Each case runs both ways. The New York one falls before 1970 on the wall clock, and the two
// Berlin ones lie a second apart across the start of summer time, where the offset goes from 3600
// to 7200.
TEST(DateTime, ShowsAnInstantInTheOffsetItsZoneHadThen) {
    const struct {
        const char* zone;
        std::int64_t unixSeconds;
        CivilTime shown;
    } cases[] = {
        {"Asia/Tokyo", 0, {1970, 1, 1, 9, 0, 0}},
        {"America/New_York", 0, {1969, 12, 31, 19, 0, 0}},
        {"Europe/Berlin", 1'774'745'999, {2026, 3, 29, 1, 59, 59}},
        {"Europe/Berlin", 1'774'746'000, {2026, 3, 29, 3, 0, 0}},
    };
    for (const auto& [zone, unixSeconds, shown] : cases) {
        EXPECT_EQ(TimeZone(zone).ToLocal(DateTime::FromUnixSeconds(unixSeconds)).Civil(), shown) << zone;
        EXPECT_EQ(TimeZone(zone).FromCivil(shown).UnixSeconds(), unixSeconds) << zone;
    }
}

TEST(DateTime, SpansTheYears1To9999AndNoMore) {
    EXPECT_EQ(DateTime().Civil(), CivilTime{});
    EXPECT_EQ(DateTime::FromUnixSeconds(253'402'300'799).Civil(), (CivilTime{9999, 12, 31, 23, 59, 59}));
    EXPECT_THROW(DateTime::FromUnixSeconds(253'402'300'800), OutOfRangeError);
    // Turned into milliseconds without a check, this value would overflow, so it must be refused
    // first.
    EXPECT_THROW(DateTime::FromUnixSeconds(std::numeric_limits<std::int64_t>::min()), OutOfRangeError);
    EXPECT_THROW(DateTime::FromCivil({2026, 2, 29}, 0), OutOfRangeError);
}

}  // namespace
}  // namespace Engine
