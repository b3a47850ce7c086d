#include "core/util/DateTimeConverter.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"

using namespace Engine;

namespace Zentile::DateTimeConverter {
namespace {

TEST(DateTimeConverter, ShowsAnInstantWithTheOffsetItsZoneHadThen) {
    EXPECT_EQ(ToLocalizedDateTime(0, TimeZone("Asia/Tokyo")).Civil(), (CivilTime{1970, 1, 1, 9}));
    const TimeZone berlin("Europe/Berlin");
    EXPECT_EQ(ToLocalizedDateTime(1'774'745'999, berlin).Civil(), (CivilTime{2026, 3, 29, 1, 59, 59}));
    EXPECT_EQ(ToLocalizedDateTime(1'774'746'000, berlin).Civil(), (CivilTime{2026, 3, 29, 3}));
    EXPECT_THROW(ToLocalizedDateTime(253'402'300'800, berlin), OutOfRangeError);
}

TEST(DateTimeConverter, OnlyANegativeDeadlineIsNone) {
    const TimeZone zone("America/New_York");
    EXPECT_EQ(Serialize(ToPositiveLocalizedDateTime(-5, zone)), -1);
    EXPECT_EQ(Serialize(ToPositiveLocalizedDateTime(0, zone)), 0);
    EXPECT_EQ(Serialize(ToLocalizedDateTime(-5, zone)), -5);
}

}  // namespace
}  // namespace Zentile::DateTimeConverter
