#pragma once

#include "engine/base/Vector2.h"
#include "engine/motion/solid/Rotation.h"

namespace Engine {

class Fields;

/// Looks at the origin, in perspective. In a file: `{pitch: 20, yaw: -30, distance: 4}`, angles in degrees.
class Camera {
public:
    Vector3 Right() const { return _rotation * Vector3{1, 0, 0}; }
    Vector3 Up() const { return _rotation * Vector3{0, 1, 0}; }
    Vector3 Forward() const { return _rotation * Vector3{0, 0, 1}; }
    Vector3 Position() const { return Forward() * -_distance; }

    /// Where a point is seen, on the plane through the origin that faces the camera.
    Vector2 Project(Vector3 point) const;

    void Describe(Fields& fields);

private:
    Rotation _rotation;
    float _distance = 4;
};

}  // namespace Engine
