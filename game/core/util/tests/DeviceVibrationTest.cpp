#include "core/util/DeviceVibration.h"

#include <gmock/gmock.h>

#include "core/util/VibrationUtil.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

TEST(DeviceVibration, OnlyTheAndroidWrappersReachTheDevice) {
    Engine::Testing::TestApplication app;
    const auto vibrator = std::make_shared<Engine::Testing::ScriptedVibrator>();
    Engine::Services::Provide<Engine::Vibrator>(vibrator);

    VibrationUtil::TouchVibrate();
    iOSVibration::PerfectVibrate();
    AndroidVibration::TouchVibrate();
    AndroidVibration::PerfectVibrate();
    EXPECT_THAT(vibrator->pulses, testing::ElementsAre(120, 150));
}

}  // namespace
}  // namespace Zentile
