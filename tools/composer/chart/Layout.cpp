#include "composer/chart/Layout.h"

#include <fmt/format.h>

#include <algorithm>

namespace Composer {
namespace {

constexpr int kPhrase = 2 * kBar;
constexpr int kTicksPerRow = 25;         // What a thumb needs to go a row up or down...
constexpr int kTicksPerHurriedRow = 16;  // ...and what it can do where nothing else is left.

/// An order in which to visit all panels.
using Figure = std::array<int, kPanels>;

constexpr Figure kFigures[]{
    {12, 13, 14, 15, 11, 10, 9, 8, 4, 5, 6, 7, 3, 2, 1, 0},  // a snake
    {12, 15, 8, 11, 4, 7, 0, 3, 1, 2, 5, 6, 9, 10, 13, 14},  // hand by hand, up the edges and down the middle
    {12, 8, 4, 0, 1, 2, 3, 7, 11, 15, 14, 13, 9, 5, 6, 10},  // a spiral
    {13, 14, 9, 10, 5, 6, 1, 2, 0, 3, 4, 7, 8, 11, 12, 15},  // a fountain
    {12, 8, 4, 0, 15, 11, 7, 3, 13, 9, 5, 1, 14, 10, 6, 2},  // columns, each answered by its mirror
    {12, 15, 9, 10, 5, 6, 0, 3, 4, 7, 1, 2, 8, 11, 13, 14},  // a cross
    {12, 9, 6, 3, 15, 10, 5, 0, 4, 8, 13, 14, 11, 7, 2, 1},  // both diagonals, then a ring
    {8, 12, 13, 9, 11, 15, 14, 10, 4, 0, 1, 5, 7, 3, 2, 6},  // a little square in each corner
    {12, 13, 14, 15, 8, 9, 10, 11, 4, 5, 6, 7, 0, 1, 2, 3},  // rows
};

/// A figure is also drawn mirrored, upside down, or both: these flip the bits of column and row.
constexpr int kFlips[]{0b0000, 0b0011, 0b1100, 0b1111};

/// A phrase on its way onto the board.
struct Drawing {
    Board board;
    Figure queue;  ///< The figure's panels, the next one first. A panel that was passed comes last.
    std::vector<ChartNote> notes;
    int flaws = 0;  ///< Panels of the figure that had to be left out, taken or out of reach.

    void Pass(int panel) {
        const auto place = std::ranges::find(queue, panel);
        std::rotate(place, place + 1, queue.end());
    }
};

/// The panels of a step, of which the first is the figure's next.
std::vector<int> PanelsFor(const Step& step, const Figure& queue) {
    const int panel = queue[0], next = queue[1];
    if (step.hands == Hands::One) return {panel};
    const int rows = std::abs(panel / kSide - next / kSide), columns = std::abs(panel % kSide - next % kSide);
    return {panel, step.hands == Hands::Together && rows + columns == 1 ? next : Mirrored(panel)};
}

bool PutNext(const Step& step, int ticksPerRow, Drawing& drawing) {
    for (int tried = 0; tried < kPanels; ++tried) {
        const std::vector<int> panels = PanelsFor(step, drawing.queue);
        if (drawing.board.TryPut(step, panels, ticksPerRow, drawing.notes)) {
            for (int panel : panels) drawing.Pass(panel);
            return true;
        }
        drawing.Pass(panels[0]);
        ++drawing.flaws;
    }
    return false;
}

std::optional<Drawing> Draw(std::span<const Step> phrase, const Figure& figure, int flip,
                            const Board& board) {
    Drawing drawing{board, figure};
    for (int& panel : drawing.queue) panel ^= flip;
    for (const Step& step : phrase) {
        if (!PutNext(step, kTicksPerRow, drawing) && !PutNext(step, kTicksPerHurriedRow, drawing))
            return std::nullopt;
    }
    return drawing;
}

class Choreographer {
public:
    void Add(std::span<const Step> phrase) {
        const auto [known, isNew] = _figureOfTune.try_emplace(Tune(phrase));
        std::optional<Drawing> best;
        int leastCost = 0;
        size_t chosen = 0;
        for (size_t figure = 0; figure < std::size(kFigures); ++figure) {
            // A new tune prefers a figure that has been seen little; a known tune insists on its own.
            const int reluctance = isNew ? _uses[figure] : figure == known->second ? 0 : kPanels;
            for (int flip : kFlips) {
                auto drawing = Draw(phrase, kFigures[figure], flip, _board);
                if (!drawing) continue;
                const int cost = drawing->flaws + reluctance + TimesBegun(*drawing);
                if (best && cost >= leastCost) continue;
                leastCost = cost;
                best = std::move(drawing);
                chosen = figure;
            }
        }
        if (!best) throw ScoreError(fmt::format("no panel is free in bar {}", phrase[0].pulse / kBar + 1));
        if (isNew) known->second = chosen;
        ++_uses[chosen];
        for (const ChartNote& note : Beginning(*best)) ++_begun[note.panel];
        _board = best->board;
        _notes.insert(_notes.end(), best->notes.begin(), best->notes.end());
    }

    const std::vector<ChartNote>& Notes() const { return _notes; }

private:
    using RhythmAndPitches = std::vector<std::pair<int, int>>;

    static RhythmAndPitches Tune(std::span<const Step> phrase) {
        RhythmAndPitches tune;
        for (const Step& step : phrase) tune.emplace_back(step.pulse % kPhrase, step.pitch);
        return tune;
    }

    static std::span<const ChartNote> Beginning(const Drawing& drawing) {
        const bool isPair = drawing.notes.size() > 1 && drawing.notes[0].tick == drawing.notes[1].tick;
        return std::span(drawing.notes).first(isPair ? 2 : 1);
    }

    /// How often a phrase has begun on the panels on which this one would.
    int TimesBegun(const Drawing& drawing) const {
        int times = 0;
        for (const ChartNote& note : Beginning(drawing)) times = std::max(times, _begun[note.panel]);
        return times;
    }

    Board _board;
    std::vector<ChartNote> _notes;
    std::map<RhythmAndPitches, size_t> _figureOfTune;
    std::array<int, std::size(kFigures)> _uses{};
    std::array<int, kPanels> _begun{};
};

}  // namespace

std::vector<ChartNote> LayOut(std::span<const Step> steps) {
    Choreographer choreographer;
    for (auto first = steps.begin(); first != steps.end();) {
        const auto last = std::find_if(first, steps.end(), [&](const Step& step) {
            return step.pulse / kPhrase != first->pulse / kPhrase;
        });
        choreographer.Add({first, last});
        first = last;
    }
    return choreographer.Notes();
}

}  // namespace Composer
