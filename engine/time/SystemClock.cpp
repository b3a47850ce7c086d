#include "engine/time/SystemClock.h"

namespace Engine {

double SystemClock::RealSeconds() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - _start).count();
}

DateTime SystemClock::UtcNow() const {
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::FromUnixMilliseconds(std::chrono::floor<std::chrono::milliseconds>(sinceEpoch).count());
}

TimeZone SystemClock::LocalZone() const {
    return TimeZone::OfDevice();
}

}  // namespace Engine
