/*
 * Reads a camera's angles and distance, and projects points in space with them.
 */
#include "engine/motion/solid/Camera.h"

#include "engine/content/Fields.h"

namespace Engine {

Vector2 Camera::Project(Vector3 point) const {
    const Vector3 seen = _rotation.Inverse() * point;
    // At distance 4, a point 4 beyond the origin's plane shrinks by 4 / (4 + 4), to half.
    return Vector2{seen.x, seen.y} * (_distance / (_distance + seen.z));
}

void Camera::Describe(Fields& fields) {
    Vector3 angles;
    fields.Optional("pitch", angles.x);
    fields.Optional("yaw", angles.y);
    fields.Optional("distance", _distance);
    // Written as a negation so that NaN fails too.
    if (!(_distance >= 1)) fields.Fail("distance", "must be at least 1");
    _rotation = Rotation::FromDegrees(angles);
}

}  // namespace Engine
