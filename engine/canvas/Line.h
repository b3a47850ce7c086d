#pragma once

#include "engine/canvas/Graphic.h"

namespace Engine {

/// A straight line with square-cut ends, between two points of its rect's plane.
class Line : public Graphic {
public:
    void Describe(Fields& fields) override;

    void SetEnds(Vector2 from, Vector2 to) {
        _from = from;
        _to = to;
    }
    void SetThickness(float thickness) { _thickness = thickness; }

    void Paint(Painter& painter) override;

private:
    Vector2 _from;
    Vector2 _to;
    float _thickness = 10;
};

}  // namespace Engine
