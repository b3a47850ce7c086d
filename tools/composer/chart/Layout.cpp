#include "composer/chart/Layout.h"

#include <fmt/format.h>

#include <algorithm>

namespace Composer {
namespace {

constexpr int kPhrase = 2 * kBar;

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

struct Drawing {
    Board board;
    std::vector<ChartNote> notes;
    int flaws = 0;  ///< Panels of the figure that had to be left out because they were taken.
};

std::optional<Drawing> Draw(std::span<const Step> phrase, const Figure& figure, int flip,
                            const Board& board) {
    Drawing drawing{board};
    Figure queue = figure;
    for (int& panel : queue) panel ^= flip;
    const auto sendBack = [&](int panel) {
        const auto place = std::ranges::find(queue, panel);
        std::rotate(place, place + 1, queue.end());
    };
    for (const Step& step : phrase) {
        for (int tried = 1; !drawing.board.TryPut(step, queue.front(), drawing.notes); ++tried) {
            if (tried == kPanels) return std::nullopt;
            sendBack(queue.front());
            ++drawing.flaws;
        }
        const int panel = queue.front();
        sendBack(panel);
        if (step.isPair) sendBack(Mirrored(panel));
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
                if (!drawing || (best && drawing->flaws + reluctance >= leastCost)) continue;
                leastCost = drawing->flaws + reluctance;
                best = std::move(drawing);
                chosen = figure;
            }
        }
        if (!best) throw ScoreError(fmt::format("no panel is free in bar {}", phrase[0].pulse / kBar + 1));
        if (isNew) known->second = chosen;
        ++_uses[chosen];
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

    Board _board;
    std::vector<ChartNote> _notes;
    std::map<RhythmAndPitches, size_t> _figureOfTune;
    std::array<int, std::size(kFigures)> _uses{};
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
