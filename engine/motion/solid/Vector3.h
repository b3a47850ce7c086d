#pragma once

#include <cmath>

namespace Engine {

/// A point or direction in space: x to the right, y upwards, z away from the player.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    float Length() const { return std::hypot(x, y, z); }

    /// The same direction with length 1; zero when the vector is too short to have a direction.
    Vector3 Normalized() const { return Length() > 1e-5f ? *this / Length() : Vector3{}; }

    bool operator==(const Vector3&) const = default;
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator+(Vector3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vector3 operator-(Vector3 other) const { return *this + -other; }
    constexpr Vector3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr Vector3 operator/(float divisor) const { return {x / divisor, y / divisor, z / divisor}; }
    constexpr Vector3& operator+=(Vector3 other) { return *this = *this + other; }
};

constexpr float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

}  // namespace Engine
