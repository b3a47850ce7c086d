/*
 * Checks which of the listed ticks a point snaps to.
 */
#include "core/chart/AlignmentCalculate.h"

#include <gtest/gtest.h>

#include <vector>

namespace Zentile {
namespace {

int Aligned(int point, std::initializer_list<int> ticks) {
    return AlignmentCalculate::Alignment(std::vector<Sector>(ticks.begin(), ticks.end()), Sector(point))
        .Value();
}

TEST(AlignmentCalculate, SnapsToTheNearestAndOfTwoToTheFirstListed) {
    // 95 is 5 ticks away, 80 is 20 and 130 is 30.
    EXPECT_EQ(Aligned(100, {0, 130, 95, 80}), 95);
    EXPECT_EQ(Aligned(100, {90, 110}), 90);
    EXPECT_EQ(Aligned(100, {110, 90}), 110);
    // With nothing to snap to, the point stays where it is.
    EXPECT_EQ(Aligned(100, {}), 100);
}

}  // namespace
}  // namespace Zentile
