#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace Engine {

/// Whether two numbers are equal but for rounding, to one part in a million.
inline bool Approximately(float a, float b) {
    constexpr float kFloor = 8 * std::numeric_limits<float>::denorm_min();
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), kFloor);
}

}  // namespace Engine
