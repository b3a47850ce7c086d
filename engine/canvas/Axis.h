/*
 * Lets layout code be written once for both directions, by choosing a vector's component from an
 * axis.
 */
#pragma once

#include "engine/base/EnumNames.h"
#include "engine/base/Vector2.h"

namespace Engine {

enum class Axis { Horizontal, Vertical };

inline std::span<const EnumName<Axis>> NamesOf(Axis) {
    static constexpr EnumName<Axis> kNames[] = {{Axis::Horizontal, "Horizontal"},
                                                {Axis::Vertical, "Vertical"}};
    return kNames;
}

// Gives a reference, so that the caller can assign to the component; the overload for constant
// vectors gives a copy.
constexpr float& Along(Axis axis, Vector2& vector) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

constexpr float Along(Axis axis, const Vector2& vector) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

}  // namespace Engine
