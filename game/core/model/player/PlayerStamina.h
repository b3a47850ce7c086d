#pragma once

#include <chrono>

#include "core/model/Record.h"
#include "engine/time/DateTime.h"

namespace Zentile {

/// Stamina as it stood at one moment.
struct PlayerStamina {
    int Current = 0;
    int Capacity = 0;  ///< The points up to which stamina recovers by time.
    Engine::DateTime UpdatedDate;
    std::chrono::seconds Latency{};  ///< The time in which one point recovers.

    static Record<PlayerStamina> Default() { return DefaultRecord<PlayerStamina>(); }
};

}  // namespace Zentile
