#pragma once

#include "engine/canvas/layout/ChildLayout.h"

namespace Engine {

/// Lines up its children. Each keeps its length, or takes that of its `ContentFit`. A child whose rect
/// stretches, as one does that was told no length, is flexible: across the line it fills the inside, and
/// along the line it gets an equal share of what the others leave, or what it prefers where the line is
/// fitted to its content.
class LinearLayout : public ChildLayout {
public:
    void Describe(Fields& fields) override;

    /// The gap between neighbours, in canvas units.
    float Spacing() const { return _spacing; }

    float PreferredLength(Axis axis) const override;

protected:
    explicit LinearLayout(Axis direction) : _direction(direction) {}

private:
    void Apply(Axis axis) override {
        if (axis == _direction) {
            LineUp(axis);
        } else {
            AlignAcross(axis);
        }
    }
    void LineUp(Axis axis) const;
    void AlignAcross(Axis axis) const;

    Axis _direction;
    float _spacing = 0;
};

/// Lines up its children from left to right.
class HorizontalLayout final : public LinearLayout {
public:
    HorizontalLayout() : LinearLayout(Axis::Horizontal) {}
};

/// Lines up its children from top to bottom.
class VerticalLayout final : public LinearLayout {
public:
    VerticalLayout() : LinearLayout(Axis::Vertical) {}
};

}  // namespace Engine
