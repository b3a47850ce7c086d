/*
 * Names the lanes and converts between a lane, its number and its place on the grid. `Index` is
 * the gate for lanes from outside, and `Position` goes through it.
 */
#include "core/chart/Lane.h"

#include <fmt/core.h>

#include "core/util/Debug.h"
#include "engine/base/Errors.h"

namespace Zentile {

std::span<const Engine::EnumName<Lane>> NamesOf(Lane) {
    using enum Lane;
    static constexpr Engine::EnumName<Lane> kNames[] = {
        {Lane0, "Lane0"},   {Lane1, "Lane1"},   {Lane2, "Lane2"},   {Lane3, "Lane3"},
        {Lane4, "Lane4"},   {Lane5, "Lane5"},   {Lane6, "Lane6"},   {Lane7, "Lane7"},
        {Lane8, "Lane8"},   {Lane9, "Lane9"},   {Lane10, "Lane10"}, {Lane11, "Lane11"},
        {Lane12, "Lane12"}, {Lane13, "Lane13"}, {Lane14, "Lane14"}, {Lane15, "Lane15"}};
    return kNames;
}

int LaneEnumExtend::Index(Lane lane) {
    const int index = static_cast<int>(lane);
    if (!IsPanel(lane)) throw Engine::MissingKeyError(fmt::format("lane {} is no panel", index));
    return index;
}

PanelCoordinate LaneEnumExtend::Position(Lane lane) {
    const int index = Index(lane);
    // Lane6 lies at x = 6 % 4 = 2 and y = 6 / 4 = 1; `PanelLane` reverses this with 1 * 4 + 2.
    return {index % kGridSize, index / kGridSize};
}

Lane LaneEnumExtend::PanelLane(PanelCoordinate position) {
    const auto [x, y] = position;
    // Both coordinates are checked, not just the index: (4, 0) would otherwise pass as Lane4.
    if (x >= 0 && x < kGridSize && y >= 0 && y < kGridSize) return kAllLanes[y * kGridSize + x];
    Debug::LogError("この座標は存在しない ({}, {})", x, y);
    return Lane::Lane0;
}

}  // namespace Zentile
