#pragma once

#include "engine/time/Time.h"

namespace Zentile::Clock {

/// The device's wall clock, in UTC.
inline Engine::DateTime Now() {
    return Engine::Time::UtcNow();
}

}  // namespace Zentile::Clock
