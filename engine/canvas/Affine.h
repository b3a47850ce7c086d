#pragma once

#include <cmath>
#include <numbers>
#include <optional>

#include "engine/base/Box.h"

namespace Engine {

/// Takes points from one plane to another: where the two unit axes and the origin end up.
struct Affine {
    Vector2 xAxis{1, 0};
    Vector2 yAxis{0, 1};
    Vector2 origin;

    /// Scales, then turns anticlockwise, then moves.
    static Affine From(Vector2 position, float degrees, Vector2 scale) {
        if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
        const float radians = degrees * std::numbers::pi_v<float> / 180;
        const Vector2 right{std::cos(radians), std::sin(radians)};
        return {right * scale.x, Vector2{-right.y, right.x} * scale.y, position};
    }

    constexpr Vector2 Direction(Vector2 vector) const { return xAxis * vector.x + yAxis * vector.y; }
    constexpr Vector2 operator*(Vector2 point) const { return Direction(point) + origin; }
    /// The mapping that applies `first` and then this one.
    constexpr Affine operator*(const Affine& first) const {
        return {Direction(first.xAxis), Direction(first.yAxis), *this * first.origin};
    }

    /// The mapping that leads back; none when the plane has been flattened by a scale of 0.
    std::optional<Affine> Inverse() const {
        const float area = xAxis.x * yAxis.y - yAxis.x * xAxis.y;
        if (!std::isnormal(area)) return std::nullopt;
        Affine inverse{Vector2{yAxis.y, -xAxis.y} / area, Vector2{-yAxis.x, xAxis.x} / area};
        inverse.origin = -inverse.Direction(origin);
        return inverse;
    }

    /// The smallest upright box around the image of `box`.
    constexpr Box Around(Box box) const {
        const Vector2 first = *this * box.min;
        return Box{first, first}
            .Including(*this * box.max)
            .Including(*this * Vector2{box.min.x, box.max.y})
            .Including(*this * Vector2{box.max.x, box.min.y});
    }
};

}  // namespace Engine
