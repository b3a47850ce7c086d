#include "app/testing/shaker/Shake.h"

#include <gtest/gtest.h>

namespace Zentile::Shaker {
namespace {

/// A taste of what `./shake` does at length.
class ShakeTest : public testing::TestWithParam<unsigned> {};

TEST_P(ShakeTest, ARandomPlayerFindsNoFault) {
    const Report report = Shake(GetParam(), 150);
    EXPECT_FALSE(report.finding) << *report.finding;
    EXPECT_GE(report.entries.size(), 3u) << "the player got nowhere";
    EXPECT_GE(report.audits, 1);
}

INSTANTIATE_TEST_SUITE_P(Seeds, ShakeTest, testing::Values(1, 2, 3), testing::PrintToStringParamName());

}  // namespace
}  // namespace Zentile::Shaker
