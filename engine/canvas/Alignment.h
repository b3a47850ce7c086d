#pragma once

#include "engine/base/EnumNames.h"
#include "engine/base/Vector2.h"

namespace Engine {

/// A corner of a box, the middle of one of its sides, or its centre.
enum class Alignment { BottomLeft, Bottom, BottomRight, Left, Center, Right, TopLeft, Top, TopRight };

inline std::span<const EnumName<Alignment>> NamesOf(Alignment) {
    using enum Alignment;
    static constexpr EnumName<Alignment> kNames[] = {
        {BottomLeft, "BottomLeft"}, {Bottom, "Bottom"}, {BottomRight, "BottomRight"}, {Left, "Left"},
        {Center, "Center"},         {Right, "Right"},   {TopLeft, "TopLeft"},         {Top, "Top"},
        {TopRight, "TopRight"}};
    return kNames;
}

/// The alignment as a fraction of a box, from (0, 0) at the bottom left to (1, 1) at the top right.
constexpr Vector2 FractionOf(Alignment alignment) {
    const int index = static_cast<int>(alignment);
    return {static_cast<float>(index % 3) / 2, static_cast<float>(index / 3) / 2};
}

}  // namespace Engine
