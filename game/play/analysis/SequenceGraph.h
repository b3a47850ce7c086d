#pragma once

#include <array>
#include <map>
#include <span>
#include <vector>

#include "core/chart/MusicGraphRank.h"
#include "core/util/ValueRange.h"
#include "play/analysis/PlayPoint.h"
#include "play/judge/JudgedRecords.h"

namespace Zentile {

/// How each section of a `SequenceGraph` went in one play.
struct PlayRankDistribution {
    std::vector<MusicGraphRank> Ranks;

    bool operator==(const PlayRankDistribution&) const = default;
};

/// A chart cut into equal sections of time, each with its judge points. It keeps no reference to the chart.
class SequenceGraph {
public:
    static constexpr int Count = 120;

    /// Points after the chart's end lie in no section. A chart with a point before 0 leaves them all empty.
    explicit SequenceGraph(const IFumenSequence& sequence);

    Sector Duration() const { return _duration; }
    /// The number of points in each section.
    std::array<int, Count> Distributions() const;
    /// The judge points of a section, in time order; empty for an index that is no section.
    std::span<const PlayPoint> GetContent(int index) const;
    /// The stretch of time that a section covers. Only the last section includes its stop.
    ValueRange<Sector> GetSection(int index) const;

    /// The section at a position, or -1 outside the chart.
    int Find(Sector position) const;
    /// The section that holds a point of a note, or -1.
    int Find(int note, int index) const;

    /// How a section went: `Bad` with a bad or missed point, else `None` with an unjudged one, else `Good`
    /// with one that was less than perfect, else `Perfect`, as an empty section is.
    MusicGraphRank Rate(int index, const JudgedRecords& records) const;
    /// Rates every section. Throws `ArgumentError` when a point is judged twice.
    PlayRankDistribution Create(std::span<const JudgedPlayPoint> judgeds) const;

private:
    Sector Bound(std::int64_t index) const;

    std::array<std::vector<PlayPoint>, Count> _distributions;
    /// The section of each judge point, by note and point index.
    std::map<std::pair<int, int>, int> _sectionOfPoint;
    Sector _duration;
};

}  // namespace Zentile
