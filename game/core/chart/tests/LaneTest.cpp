/*
 * Checks the mapping between lanes and panel coordinates, in both directions and beyond the grid.
 */
#include "core/chart/Lane.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"

namespace Zentile {
namespace {

using namespace LaneEnumExtend;

TEST(Lane, PanelsAreNumberedRowByRow) {
    // The column comes first: 1 * 4 + 3 = 7.
    EXPECT_EQ(Position(Lane::Lane7), (PanelCoordinate{3, 1}));
    for (const Lane lane : kAllLanes) EXPECT_EQ(PanelLane(Position(lane)), lane);
}

TEST(Lane, OffTheGrid) {
    // Row * 4 + column would turn {-1, 2} into 7, a real lane, so each coordinate needs its own
    // bounds.
    for (const PanelCoordinate place : {PanelCoordinate{4, 0}, {-1, 2}, {0, -1}, {1, 4}}) {
        EXPECT_EQ(PanelLane(place), Lane::Lane0);
    }
    EXPECT_THROW(Position(Lane{16}), Engine::MissingKeyError);
    EXPECT_THROW(Position(Lane{-1}), Engine::MissingKeyError);
}

}  // namespace
}  // namespace Zentile
