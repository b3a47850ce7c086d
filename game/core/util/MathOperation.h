#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>
#include <type_traits>

namespace Zentile::MathOperation {

/// Unlike `std::abs` it is defined for the most negative value, which gives itself.
template <std::signed_integral Integer>
constexpr Integer Abs(Integer value) {
    return value < 0 ? static_cast<Integer>(-static_cast<std::make_unsigned_t<Integer>>(value)) : value;
}

/// Equal but for rounding: to one part in a million.
inline bool Approximately(float a, float b) {
    constexpr float kFloor = 8 * std::numeric_limits<float>::denorm_min();
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), kFloor);
}

}  // namespace Zentile::MathOperation
