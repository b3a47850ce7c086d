#pragma once

#include "engine/canvas/Alignment.h"
#include "engine/canvas/layout/Layout.h"

namespace Engine {

/// What the layouts that arrange their active children have in common. They move and size those rects, but
/// leave anchors and pivots alone, and take no account of scale.
class ChildLayout : public Layout, public Measurable {
public:
    void Describe(Fields& fields) override;

    /// The margin that is kept free inside the layout's rect, in canvas units.
    Insets Padding() const { return _padding; }

protected:
    std::vector<Rect*> Children() const;
    /// Its box without the padding.
    Box Inside() const { return GetRect().Bounds().Inset(_padding); }
    /// How far from the left or the top of the inside the alignment puts something of this length.
    float OffsetFor(Axis axis, Box inside, float length) const;
    /// Puts a child `offset` from the left or the top of the inside.
    static void Put(Rect& child, Axis axis, Box inside, float offset, float length);

private:
    Insets _padding;
    Alignment _align = Alignment::TopLeft;
};

/// Takes its object out of its parent's layout: for a background, or a badge on a corner.
class IgnoreLayout final : public Component {};

}  // namespace Engine
