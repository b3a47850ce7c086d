#pragma once

#include "engine/canvas/Axis.h"

namespace ReactiveView {

/// The axis along which a list scrolls. Positions on it count from the top or from the left.
enum class Direction { Vertical, Horizontal };

inline std::span<const Engine::EnumName<Direction>> NamesOf(Direction) {
    static constexpr Engine::EnumName<Direction> kNames[] = {{Direction::Vertical, "Vertical"},
                                                             {Direction::Horizontal, "Horizontal"}};
    return kNames;
}

constexpr Engine::Axis AxisOf(Direction direction) {
    return direction == Direction::Vertical ? Engine::Axis::Vertical : Engine::Axis::Horizontal;
}

}  // namespace ReactiveView
