#pragma once

#include <array>
#include <optional>
#include <span>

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

/// Knows which panels are taken, and where the thumbs are, while the notes of a chart are put down in order
/// of time. Each thumb plays one half of the board.
class Board {
public:
    /// Puts the step on its one or two panels; a hold is on the first. False, and no change, when a panel is
    /// taken or a thumb would have to be quicker than `ticksPerRow`.
    bool TryPut(const Step& step, std::span<const int> panels, int ticksPerRow,
                std::vector<ChartNote>& notes);

private:
    struct Thumb {
        int row = 0;
        int busyUntil = -1000;  ///< At first, long before the first note.
    };

    std::optional<Arrow> FindArrow(int panel, int tick) const;
    void Occupy(const ChartNote& note, Thumb& thumb);

    std::array<int, kPanels> _freeFrom{};
    std::array<Thumb, 2> _thumbs;
};

}  // namespace Composer
