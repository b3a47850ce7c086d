#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"
#include "engine/motion/solid/Camera.h"

namespace Engine {

/// A lit cube with the same `sprite` on each face, as its `camera` sees it. Its edge is 1 in space, and half
/// the shorter side of its rect on the canvas, so that it stays inside the rect however it is turned.
class Cube final : public Graphic {
public:
    const Camera& GetCamera() const { return _camera; }

    Rotation GetRotation() const { return _rotation; }
    void SetRotation(Rotation rotation) { _rotation = rotation; }
    /// Turns the cube about an axis that is fixed in space.
    void Turn(Vector3 axis, float radians) { _rotation = Rotation::About(axis, radians) * _rotation; }

    void Describe(Fields& fields) override;
    void Paint(Painter& painter) override;

private:
    void PaintFace(Painter& painter, Rotation face, float edge) const;

    std::shared_ptr<Sprite> _sprite;
    Camera _camera;
    Rotation _rotation;
};

}  // namespace Engine
