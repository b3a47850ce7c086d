#pragma once

#include <limits>

#include "engine/canvas/layout/Layout.h"

namespace Engine {

/// Gives its rect the width, the height or both that the text or the layout beside it prefers. The rect grows
/// about its pivot: pin it with `{top: 0, height: 0}` to have it grow downwards. With `spareHeight` it leaves
/// that much of its canvas's height to others, however tall the screen.
class ContentFit final : public Layout {
public:
    void Describe(Fields& fields) override;

    bool Fits(Axis axis) const {
        return IsEnabled() && (axis == Axis::Horizontal ? _fitsWidth : _fitsHeight);
    }
    /// The length that it gives its rect; none on an axis that it leaves alone.
    std::optional<float> FittedLength(Axis axis) const;

private:
    void Apply(Axis axis) override;
    bool SizesItself() const override { return true; }
    float Most(Axis axis) const;

    bool _fitsWidth = false;
    bool _fitsHeight = false;
    Vector2 _least;
    Vector2 _most{std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
    std::optional<float> _spareHeight;
};

}  // namespace Engine
