/*
 * Builds turns as unit quaternions, chains them by multiplication and applies them to points.
 */
#include "engine/motion/solid/Rotation.h"

#include <numbers>

namespace Engine {

Rotation Rotation::About(Vector3 axis, float radians) {
    const Vector3 direction = axis.Normalized();
    // A zero axis with a cosine below 1 would not be a unit quaternion.
    if (direction == Vector3{}) return {};
    return {direction * std::sin(radians / 2), std::cos(radians / 2)};
}

Rotation Rotation::FromDegrees(Vector3 angles) {
    const Vector3 radians = angles * (std::numbers::pi_v<float> / 180);
    // The rightmost factor acts first.
    return About({0, 1, 0}, radians.y) * About({1, 0, 0}, radians.x) * About({0, 0, 1}, radians.z);
}

Rotation Rotation::Between(Rotation from, Rotation to, float amount) {
    const Rotation way = to * from.Inverse();
    // A quaternion and its negation are the same turn. A negative cosine means more than half a
    // circle, so the axis is flipped to match the shorter angle that Radians gives.
    return About(way._cosine < 0 ? -way._axis : way._axis, way.Radians() * amount) * from;
}

float Rotation::RadiansTo(Rotation other) const {
    return (other * Inverse()).Radians();
}

Rotation Rotation::operator*(Rotation first) const {
    const Vector3 axis = first._axis * _cosine + _axis * first._cosine + Cross(_axis, first._axis);
    const float cosine = _cosine * first._cosine - Dot(_axis, first._axis);
    // Rounding would otherwise add up over thousands of small turns and begin to scale what is turned.
    const float length = std::hypot(axis.Length(), cosine);
    return {axis / length, cosine / length};
}

Vector3 Rotation::operator*(Vector3 point) const {
    // This short form of the quaternion product holds only at unit length.
    const Vector3 twice = Cross(_axis, point) * 2;
    return point + twice * _cosine + Cross(_axis, twice);
}

float Rotation::Radians() const {
    // The absolute cosine keeps the angle within 0 to pi.
    return 2 * std::atan2(_axis.Length(), std::abs(_cosine));
}

}  // namespace Engine
