/*
 * Conversions that pass through real numbers. Each result goes through one clamp, so neither NaN
 * nor a value beyond 32 bits reaches the cast to int.
 */
#include "core/chart/Sector.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace Zentile {
namespace {

Sector Truncated(float ticks) {
    // NaN would pass through the clamp, and casting it to int is undefined.
    if (std::isnan(ticks)) return Sector::Zero;
    // The clamp works in double because a float cannot hold INT_MAX: it would become 2147483648,
    // which no int holds.
    return Sector(static_cast<int>(std::clamp<double>(ticks, INT_MIN, INT_MAX)));
}

Sector RoundedHalfToEven(float ticks) {
    return Truncated(std::nearbyint(ticks));
}

}  // namespace

Sector Sector::FromSecond(float second) {
    return RoundedHalfToEven(second * denominator);
}

Sector Sector::FromMillisecond(std::int64_t millisecond) {
    return Truncated(static_cast<float>(millisecond) * denominator / 1000);
}

Sector Sector::operator*(float factor) const {
    return RoundedHalfToEven(static_cast<float>(_sector) * factor);
}

Sector Sector::operator/(float divisor) const {
    return RoundedHalfToEven(static_cast<float>(_sector) / divisor);
}

}  // namespace Zentile
