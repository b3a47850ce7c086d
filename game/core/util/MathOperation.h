#pragma once

#include <concepts>
#include <type_traits>

#include "engine/base/Approximately.h"

namespace Zentile::MathOperation {

/// The absolute value. Unlike `std::abs` it is defined for the most negative value, which gives itself.
template <std::signed_integral Integer>
constexpr Integer Abs(Integer value) {
    return value < 0 ? static_cast<Integer>(-static_cast<std::make_unsigned_t<Integer>>(value)) : value;
}

using Engine::Approximately;

}  // namespace Zentile::MathOperation
