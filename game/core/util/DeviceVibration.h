#pragma once

#include "engine/outside/Vibrator.h"

// How each kind of phone would vibrate. Nothing calls these, since `VibrationUtil` has vibration switched
// off.

namespace Zentile::AndroidVibration {

inline void Vibrate(int msec) {
    Engine::Vibrator::Current().Pulse(msec);
}
inline void TouchVibrate() {
    Vibrate(120);
}
inline void PerfectVibrate() {
    Vibrate(150);
}

}  // namespace Zentile::AndroidVibration

namespace Zentile::iOSVibration {

inline void TouchVibrate() {}
inline void PerfectVibrate() {}
inline void PlaySystemSound(int /*sound*/) {}

}  // namespace Zentile::iOSVibration
