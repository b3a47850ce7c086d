#pragma once

/// Vibration is switched off on every device.
namespace Zentile::VibrationUtil {

constexpr bool EnableVibrate() {
    return false;
}

inline void TouchVibrate() {}
inline void PerfectVibrate() {}
inline void TestVibrate(int /*id*/) {}

}  // namespace Zentile::VibrationUtil
