#pragma once

#include "engine/motion/solid/Vector3.h"

namespace Engine {

/// A turn in space, kept as a unit quaternion. By default no turn at all.
class Rotation {
public:
    Rotation() = default;

    /// A turn about `axis`. About x, a positive angle turns y towards z. A zero axis gives no turn.
    static Rotation About(Vector3 axis, float radians);

    /// The turn by these angles in degrees: about z, then about x, then about y.
    static Rotation FromDegrees(Vector3 angles);

    /// Part of the shortest way at an even pace; an `amount` outside 0 to 1 goes on beyond its ends.
    static Rotation Between(Rotation from, Rotation to, float amount);

    /// The angle of the shortest way to `other`, 0 to pi.
    float RadiansTo(Rotation other) const;

    Rotation Inverse() const { return {-_axis, _cosine}; }

    /// The turn that makes `first` and then this one.
    Rotation operator*(Rotation first) const;
    Vector3 operator*(Vector3 point) const;

private:
    Rotation(Vector3 axis, float cosine) : _axis(axis), _cosine(cosine) {}

    float Radians() const;

    Vector3 _axis;      ///< The unit axis, scaled by the sine of half the angle.
    float _cosine = 1;  ///< The cosine of half the angle.
};

}  // namespace Engine
