/*
 * Checks the device's description and its measure of free space against the machine that runs the
 * tests, so the limits are loose.
 */
#include "engine/outside/SystemDevice.h"

#include <gtest/gtest.h>

#include "engine/testing/TemporaryFolder.h"

namespace Engine {
namespace {

TEST(SystemDevice, DescribesTheMachine) {
    const SystemDevice device;
    const DeviceDescription& description = device.Description();
    for (const std::string& text : {description.model, description.system, description.processor}) {
        EXPECT_FALSE(text.empty());
        EXPECT_EQ(text.find('\n'), text.npos) << "it goes into a header line: " << text;
    }
    EXPECT_GT(description.systemMegabytes, 64);
}

TEST(SystemDevice, MeasuresTheVolumeOfAFolderThatIsNotMadeYet) {
    const Testing::TemporaryFolder folder;
    // Neither "first" nor "start" exists, so the measure climbs two levels, to the temporary
    // folder.
    EXPECT_GT(*SystemDevice().FreeBytes(folder / "first/start"), 0);
}

}  // namespace
}  // namespace Engine
