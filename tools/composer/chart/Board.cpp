#include "composer/chart/Board.h"

#include <algorithm>

namespace Composer {
namespace {

constexpr int kPanelRest = 310;       // The least ticks that the game allows between two notes on one panel.
constexpr int kMarkerApproach = 155;  // A marker shows this many ticks before its note.
constexpr int kTicksPerRow = 25;      // What one hand alone needs to go a row up or down.

bool IsLeft(int panel) {
    return panel % kSide < kSide / 2;
}

int Along(int panel, Arrow::Direction direction, int distance) {
    return panel + distance * std::array{-kSide, kSide, -1, 1}[direction];
}

int PanelsToEdge(int panel, Arrow::Direction direction) {
    const int row = panel / kSide, column = panel % kSide;
    return std::array{row, kSide - 1 - row, column, kSide - 1 - column}[direction];
}

}  // namespace

bool Board::TryPut(const Step& step, int panel, std::vector<ChartNote>& notes) {
    if (!IsFree(panel, step.tick) || (step.isPair && !IsFree(Mirrored(panel), step.tick))) return false;
    const auto arrow = step.holdTicks > 0 ? FindArrow(panel, step.tick) : Arrow{};
    if (!arrow) return false;
    Occupy(notes.emplace_back(ChartNote{step.tick, panel, step.holdTicks, *arrow}));
    if (step.isPair) Occupy(notes.emplace_back(ChartNote{step.tick, Mirrored(panel)}));
    return true;
}

bool Board::IsFree(int panel, int tick) const {
    const bool isHolding = tick <= _lastHold.tick + _lastHold.holdTicks;
    return tick >= _freeFrom[panel] && (!isHolding || IsInReachOfFreeHand(panel, tick));
}

/// The free hand stays on its own side, so that the arms never cross.
bool Board::IsInReachOfFreeHand(int panel, int tick) const {
    if (IsLeft(panel) == IsLeft(_lastHold.panel)) return false;
    const int rows = std::abs(panel / kSide - _lastTap.panel / kSide);
    return _lastTap.tick < _lastHold.tick || rows * kTicksPerRow <= tick - _lastTap.tick;
}

/// The longest arrow that covers no other marker and stays on the side of the holding hand.
std::optional<Arrow> Board::FindArrow(int panel, int tick) const {
    Arrow best;
    for (auto direction : {Arrow::Down, Arrow::Up, Arrow::Left, Arrow::Right}) {
        for (int distance = 1; distance <= PanelsToEdge(panel, direction); ++distance) {
            const int covered = Along(panel, direction, distance);
            if (tick < _freeFrom[covered] || IsLeft(covered) != IsLeft(panel)) break;
            if (distance > best.distance) best = {direction, distance};
        }
    }
    return best.distance > 0 ? std::optional(best) : std::nullopt;
}

void Board::Occupy(const ChartNote& note) {
    const int end = note.tick + note.holdTicks;
    _freeFrom[note.panel] = end + kPanelRest;
    for (int distance = 1; distance <= note.arrow.distance; ++distance) {
        _freeFrom[Along(note.panel, note.arrow.direction, distance)] = end + kMarkerApproach;
    }
    (note.holdTicks > 0 ? _lastHold : _lastTap) = note;
}

}  // namespace Composer
