/*
 * A pair of floats with arithmetic that works on x and y separately; the compound operators are
 * built on the plain ones.
 */
#pragma once

#include <cmath>

namespace Engine {

/// A point, size or direction. y grows upwards.
struct Vector2 {
    float x = 0;
    float y = 0;

    // `hypot` does not overflow on the squares of large values.
    float Length() const { return std::hypot(x, y); }

    // Compares exactly, without a tolerance, so results of rounding may differ.
    bool operator==(const Vector2&) const = default;
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator+(Vector2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vector2 operator-(Vector2 other) const { return {x - other.x, y - other.y}; }
    // Not a dot product: (2, 3) * (4, 5) is (8, 15).
    constexpr Vector2 operator*(Vector2 other) const { return {x * other.x, y * other.y}; }
    constexpr Vector2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vector2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
};

}  // namespace Engine
