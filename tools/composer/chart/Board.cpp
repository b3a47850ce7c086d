#include "composer/chart/Board.h"

#include <algorithm>

namespace Composer {
namespace {

constexpr int kPanelRest = 310;       // The least ticks that the game allows between two notes on one panel.
constexpr int kMarkerApproach = 155;  // A marker shows this many ticks before its note.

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

/// The thumb, 0 or 1, that plays `panel`. To a pair on one half the other thumb comes over, for the panel
/// that is nearer to the middle or, in one column, lower.
int ThumbFor(int panel, std::span<const int> pair) {
    const int own = IsLeft(panel) ? 0 : 1;
    const int partner = panel == pair.front() ? pair.back() : pair.front();
    if (partner == panel || IsLeft(partner) != IsLeft(panel)) return own;
    const bool isInOneColumn = partner % kSide == panel % kSide;
    const bool isInner = IsLeft(panel) == (panel % kSide > partner % kSide);
    return (isInOneColumn ? panel > partner : isInner) ? 1 - own : own;
}

}  // namespace

bool Board::TryPut(const Step& step, std::span<const int> panels, int ticksPerRow,
                   std::vector<ChartNote>& notes) {
    for (int panel : panels) {
        const Thumb& thumb = _thumbs[ThumbFor(panel, panels)];
        const int time = step.tick - thumb.busyUntil;
        const bool isInReach = time > 0 && std::abs(panel / kSide - thumb.row) * ticksPerRow <= time;
        if (step.tick < _freeFrom[panel] || !isInReach) return false;
    }
    const auto arrow = step.holdTicks > 0 ? FindArrow(panels[0], step.tick) : Arrow{};
    if (!arrow) return false;
    notes.push_back({step.tick, panels[0], step.holdTicks, *arrow});
    if (panels.size() > 1) notes.push_back({step.tick, panels[1]});
    for (const ChartNote& note : std::span(notes).last(panels.size())) {
        Occupy(note, _thumbs[ThumbFor(note.panel, panels)]);
    }
    return true;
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

void Board::Occupy(const ChartNote& note, Thumb& thumb) {
    const int end = note.tick + note.holdTicks;
    thumb = {note.panel / kSide, end};
    _freeFrom[note.panel] = end + kPanelRest;
    for (int distance = 1; distance <= note.arrow.distance; ++distance) {
        _freeFrom[Along(note.panel, note.arrow.direction, distance)] = end + kMarkerApproach;
    }
}

}  // namespace Composer
