/*
 * Counts real seconds on a steady clock from the making of the object, so setting the wall clock
 * does not shift them.
 */
#pragma once

#include <chrono>

#include "engine/time/Clock.h"

namespace Engine {

/// The device's own clocks.
class SystemClock final : public Clock {
public:
    double RealSeconds() const override;
    double SleptSeconds() const override;
    DateTime UtcNow() const override;
    TimeZone LocalZone() const override;

private:
    std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
};

}  // namespace Engine
