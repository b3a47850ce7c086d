#pragma once

#include "engine/canvas/Line.h"

namespace Zentile {

/// A straight line, `size` wide and black unless it is given a `color`, between two points of its rect's
/// plane.
class UILineRenderer final : public Engine::Line {
public:
    UILineRenderer() { SetColor({0, 0, 0, 1}); }

    Engine::Vector2 StartPosition() const { return _startPosition; }
    void SetStartPosition(Engine::Vector2 position) { _startPosition = position; }

    Engine::Vector2 StopPosition() const { return _stopPosition; }
    void SetStopPosition(Engine::Vector2 position) { _stopPosition = position; }

    void Describe(Engine::Fields& fields) override;
    void Paint(Engine::Painter& painter) override;

private:
    Engine::Vector2 _startPosition;
    Engine::Vector2 _stopPosition;
    float _size = 10;
};

}  // namespace Zentile
