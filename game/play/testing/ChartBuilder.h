#pragma once

#include <memory>
#include <vector>

#include "play/chart/FumenData.h"

namespace Zentile {

/// Writes a chart for a test. Times are ticks; notes end up numbered in time order.
class ChartBuilder {
public:
    explicit ChartBuilder(int duration = 0) : _duration(duration) {}

    ChartBuilder& Tap(int position, int lane) {
        _taps.push_back({0, Sector(position), Lane{lane}});
        return *this;
    }

    ChartBuilder& Chord(int position, std::initializer_list<int> lanes) {
        for (const int lane : lanes) Tap(position, lane);
        return *this;
    }

    /// Adds a hold. Unless told, its chip lies on the neighbour in the same half of the row.
    ChartBuilder& Hold(int position, int lane, int duration, std::optional<int> chip = {}) {
        _holds.push_back({0, Sector(position), Lane{lane}, Sector(duration), Lane{chip.value_or(lane ^ 1)}});
        return *this;
    }

    /// Adds `count` taps that walk over the panels, one every `interval`.
    ChartBuilder& Run(int position, int count, int interval) {
        for (int i = 0; i < count; ++i) Tap(position + i * interval, i * 7 % kLaneCount);
        return *this;
    }

    FumenData Build() const { return FumenData(_taps, _holds, _duration, {}, {}); }
    std::shared_ptr<const FumenData> Share() const { return std::make_shared<const FumenData>(Build()); }

private:
    Sector _duration;
    std::vector<ShortNote> _taps;
    std::vector<LongNote> _holds;
};

}  // namespace Zentile
