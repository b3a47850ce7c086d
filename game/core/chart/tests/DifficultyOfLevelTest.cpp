/*
 * Checks the levels on both sides of each border between bands: 3 and 4, then 6 and 7.
 */
#include "core/chart/DifficultyOfLevel.h"

#include <gtest/gtest.h>

namespace Zentile {
namespace {

TEST(DifficultyOfLevel, LevelsFallIntoThreeBands) {
    using enum PlayDifficulty;
    for (const auto& [level, band] : {std::pair{3, Basic}, {4, Advance}, {6, Advance}, {7, Extreme}})
        EXPECT_EQ(DifficultyOfLevel(level), band) << level;
}

}  // namespace
}  // namespace Zentile
