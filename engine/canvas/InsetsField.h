#pragma once

#include "engine/base/Box.h"
#include "engine/content/FieldValue.h"

namespace Engine {

/// Reads insets: one number for all sides, `[sideways, upright]`, or `[left, bottom, right, top]`.
inline void ReadField(const FieldValue& value, Insets& insets) {
    if (value.node.IsList() && value.node.Items().size() == 4) {
        const auto sides = value.As<std::vector<float>>();
        insets = {sides[0], sides[1], sides[2], sides[3]};
    } else {
        const auto pair = value.As<Vector2>();
        insets = {pair.x, pair.y, pair.x, pair.y};
    }
}

}  // namespace Engine
