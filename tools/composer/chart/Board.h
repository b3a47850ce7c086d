#pragma once

#include <array>
#include <optional>

#include "composer/chart/Steps.h"

namespace Composer {

/// Panels are numbered row by row, from 0 at the top left.
constexpr int kSide = 4;
constexpr int kPanels = kSide * kSide;

/// The panel opposite across the upright middle line.
constexpr int Mirrored(int panel) {
    return panel ^ (kSide - 1);
}

/// Where the arrow of a hold starts, as seen from its panel.
struct Arrow {
    enum Direction { Up, Down, Left, Right } direction = Up;
    int distance = 0;
};

struct ChartNote {
    int tick = 0;
    int panel = 0;
    int holdTicks = 0;  ///< The length of a hold; 0 for a tap.
    Arrow arrow;
};

/// Knows which panels are taken while the notes of a chart are put down in order of time.
class Board {
public:
    /// Puts the step on `panel`, and the other half of a pair opposite. False, and no change, without room.
    bool TryPut(const Step& step, int panel, std::vector<ChartNote>& notes);

private:
    bool IsFree(int panel, int tick) const;
    bool IsInReachOfFreeHand(int panel, int tick) const;
    std::optional<Arrow> FindArrow(int panel, int tick) const;
    void Occupy(const ChartNote& note);

    std::array<int, kPanels> _freeFrom{};
    ChartNote _lastHold{.tick = -1};
    ChartNote _lastTap{.tick = -1};
};

}  // namespace Composer
