/*
 * Checks which of the vibration wrappers cause a pulse, using a scripted vibrator that records
 * them.
 */
#include "core/util/DeviceVibration.h"

#include <gmock/gmock.h>

#include "core/util/VibrationUtil.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

TEST(DeviceVibration, OnlyTheAndroidWrappersReachTheDevice) {
    Engine::Testing::TestApplication app;
    const auto& vibrator = Engine::Testing::ScriptedVibrator::Provide();

    VibrationUtil::TouchVibrate();
    iOSVibration::PerfectVibrate();
    AndroidVibration::TouchVibrate();
    AndroidVibration::PerfectVibrate();
    // Four calls but two pulses, in call order: 120 for the touch and 150 for the perfect one.
    EXPECT_THAT(vibrator.pulses, testing::ElementsAre(120, 150));
}

}  // namespace
}  // namespace Zentile
