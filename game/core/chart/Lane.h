#pragma once

#include <array>
#include <span>

#include "engine/base/EnumNames.h"

namespace Zentile {

/// One of the sixteen panels, numbered row by row from the top left.
// clang-format off
enum class Lane {
    Lane0,  Lane1,  Lane2,  Lane3,
    Lane4,  Lane5,  Lane6,  Lane7,
    Lane8,  Lane9,  Lane10, Lane11,
    Lane12, Lane13, Lane14, Lane15,
};
// clang-format on

std::span<const Engine::EnumName<Lane>> NamesOf(Lane);

/// Panels along one side of the grid.
inline constexpr int kGridSize = 4;
inline constexpr int kLaneCount = kGridSize * kGridSize;

inline constexpr auto kAllLanes = [] {
    std::array<Lane, kLaneCount> lanes{};
    for (int i = 0; i < kLaneCount; ++i) lanes[i] = static_cast<Lane>(i);
    return lanes;
}();

/// A place on the grid: column `x` grows to the right, row `y` downwards.
struct PanelCoordinate {
    int x = 0;
    int y = 0;

    bool operator==(const PanelCoordinate&) const = default;
};

namespace LaneEnumExtend {

/// Whether the lane is one of the sixteen; a number that came from outside may not be.
constexpr bool IsPanel(Lane lane) {
    return lane >= Lane::Lane0 && lane <= Lane::Lane15;
}

/// The lane's number, fit to index a table of `kLaneCount`. Throws `MissingKeyError` unless it is a panel.
int Index(Lane lane);

/// The lane's place on the grid. Throws `MissingKeyError` unless the lane is a panel.
PanelCoordinate Position(Lane lane);

/// The lane at a place on the grid; `Lane0` for a place off the grid.
Lane PanelLane(PanelCoordinate position);

}  // namespace LaneEnumExtend
}  // namespace Zentile
