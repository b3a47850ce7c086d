#pragma once

#include "engine/time/DateTime.h"
#include "engine/time/TimeZone.h"

namespace Engine {

/// Where all time comes from. Any thread may read it.
class Clock {
public:
    virtual ~Clock() = default;

    /// Seconds since the clock was made. Never steps back; touches and sound blocks are stamped with it.
    virtual double RealSeconds() const = 0;
    /// Seconds that the machine has slept since it was switched on, which `RealSeconds` leaves out.
    virtual double SleptSeconds() const = 0;
    /// The device's wall clock, which its owner may set at will.
    virtual DateTime UtcNow() const = 0;
    virtual TimeZone LocalZone() const = 0;
};

}  // namespace Engine
