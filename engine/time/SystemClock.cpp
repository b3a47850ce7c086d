#include "engine/time/SystemClock.h"

#include <ctime>

namespace Engine {
namespace {

double SecondsOf(clockid_t clock) {
    timespec now{};
    ::clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

}  // namespace

double SystemClock::RealSeconds() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - _start).count();
}

/// Only the first of the two clocks goes on in a sleep. In this order, a wait between them cannot look like
/// one.
double SystemClock::SleptSeconds() const {
    const double withSleep = SecondsOf(CLOCK_BOOTTIME);
    return withSleep - SecondsOf(CLOCK_MONOTONIC);
}

DateTime SystemClock::UtcNow() const {
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::FromUnixMilliseconds(std::chrono::floor<std::chrono::milliseconds>(sinceEpoch).count());
}

TimeZone SystemClock::LocalZone() const {
    return TimeZone::OfDevice();
}

}  // namespace Engine
