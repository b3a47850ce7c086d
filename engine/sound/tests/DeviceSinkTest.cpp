/*
 * Checks which block sizes a text setting can choose, and that others give 1024.
 */
#include "engine/sound/output/DeviceSink.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(DeviceSink, ABlockSizeThatNoDeviceTakesGivesWayToTheDefault) {
    for (const int frames : {64, 512, 8192})
        EXPECT_EQ(DeviceSink::BlockFramesOf(std::to_string(frames)), frames);
    // 32 and 65536 are powers of two but out of range; 500 is in range but no power of two.
    for (const char* setting : {"", "0", "-512", "32", "500", "65536", "large"})
        EXPECT_EQ(DeviceSink::BlockFramesOf(setting), 1024) << setting;
}

}  // namespace
}  // namespace Engine
