/*
 * Checks the arithmetic of ticks where a result must be rounded, cut or wrapped. The expected
 * numbers pin down single precision, so computing in double would break some of them.
 */
#include "core/chart/Sector.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>

namespace Zentile {
namespace {

TEST(Sector, MillisecondsAreTruncatedInSinglePrecision) {
    // One tick is 3.33 ms. The last row is exactly 100,000,003.33 ms, but floats of that size lie
    // 8 apart, so it comes out as 100,000,000.
    const std::pair<int, std::int64_t> kToMilliseconds[] = {{1, 3},
                                                            {-1, -3},
                                                            {85, 283},
                                                            {155, 516},
                                                            {-155, -516},
                                                            {310, 1033},
                                                            {3'000'001, 10'000'003},
                                                            {30'000'001, 100'000'000}};
    for (const auto [ticks, milliseconds] : kToMilliseconds) {
        EXPECT_EQ(Sector(ticks).MillisecondTime(), milliseconds) << ticks;
    }
    // 516 * 300 / 1000 is 154.8, cut to 154.
    const std::pair<std::int64_t, int> kToTicks[] = {{3, 0}, {516, 154}, {-516, -154}, {1000, 300}};
    for (const auto [milliseconds, ticks] : kToTicks) {
        EXPECT_EQ(Sector::FromMillisecond(milliseconds).Value(), ticks) << milliseconds;
    }
}

TEST(Sector, RealResultsRoundHalfToEven) {
    // These are 1.5 and 0.5 ticks, and both go to the even neighbour.
    EXPECT_EQ(Sector::FromSecond(0.005f).Value(), 2);
    EXPECT_EQ(Sector::FromSecond(1.0f / 600).Value(), 0);
    // 3 and 5 both give 2, since 1.5 rounds up to it and 2.5 down.
    const std::pair<int, int> kHalved[] = {{1, 0}, {3, 2}, {5, 2}, {7, 4}, {-3, -2}, {-5, -2}};
    for (const auto [ticks, half] : kHalved) {
        EXPECT_EQ((Sector(ticks) * 0.5f).Value(), half) << ticks;
        EXPECT_EQ((Sector(ticks) / 2.0f).Value(), half) << ticks;
    }
}

TEST(Sector, IntegerDivisionTruncatesAndBearsZero) {
    // Quotient and remainder belong together: -3 * 2 - 1 is -7.
    EXPECT_EQ(Sector(-7) / 2, Sector(-3));
    EXPECT_EQ(Sector(-7) % 2, Sector(-1));
    EXPECT_EQ(Sector(7) / 0, Sector::Zero);
    EXPECT_EQ(Sector(7) % 0, Sector(7));
    EXPECT_EQ(Sector(-7).Absolute(), Sector(7));
}

TEST(Sector, NoOperationFailsAtTheEndsOfTheRange) {
    EXPECT_EQ(Sector(INT_MAX) + Sector(1), Sector(INT_MIN));
    // The quotient 2^31 fits the 64 bits it is computed in and then wraps around. In 32 bits this
    // division would be undefined.
    EXPECT_EQ(Sector(INT_MIN) / -1, Sector(INT_MIN));
    // The quotient is infinity, which the clamp turns into the largest tick.
    EXPECT_EQ(Sector(1) / 0.0f, Sector(INT_MAX));
    EXPECT_EQ(Sector::FromMillisecond(INT64_MIN), Sector(INT_MIN));
    EXPECT_EQ(Sector::FromSecond(NAN), Sector::Zero);
}

}  // namespace
}  // namespace Zentile
