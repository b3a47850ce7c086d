#pragma once

#include <algorithm>

#include "engine/base/Vector2.h"

namespace Engine {

/// Distances inwards from the four sides of a box. Negative ones go outwards.
struct Insets {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    /// Left and right together, and bottom and top together.
    constexpr Vector2 Total() const { return {left + right, bottom + top}; }

    bool operator==(const Insets&) const = default;
};

/// An upright rectangle from its bottom-left to its top-right corner.
struct Box {
    Vector2 min;
    Vector2 max;

    constexpr float Width() const { return max.x - min.x; }
    constexpr float Height() const { return max.y - min.y; }
    constexpr Vector2 Size() const { return max - min; }
    constexpr Vector2 Center() const { return (min + max) / 2; }
    /// The point at a fraction of the box: (0, 0) is the bottom-left corner and (1, 1) the top-right one.
    constexpr Vector2 At(Vector2 fraction) const { return min + Size() * fraction; }
    constexpr bool IsEmpty() const { return !(max.x > min.x && max.y > min.y); }

    /// The left and bottom edges are inside, the others are not: neighbours never share a point.
    constexpr bool Contains(Vector2 point) const {
        return point.x >= min.x && point.x < max.x && point.y >= min.y && point.y < max.y;
    }
    constexpr Box Inset(Insets by) const {
        return {min + Vector2{by.left, by.bottom}, max - Vector2{by.right, by.top}};
    }
    /// The part that both boxes cover; empty when they do not overlap.
    constexpr Box Intersection(Box other) const {
        return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
                {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
    }
    constexpr Box Including(Vector2 point) const {
        return {{std::min(min.x, point.x), std::min(min.y, point.y)},
                {std::max(max.x, point.x), std::max(max.y, point.y)}};
    }

    bool operator==(const Box&) const = default;
};

}  // namespace Engine
