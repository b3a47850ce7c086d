/*
 * Sorts a chart's judge points into 120 equal stretches of time and rates each stretch by how its
 * points were judged in a play. The constructor fills two tables in one pass, the points by
 * section and the section by point, and no method changes them later. `Create` gathers the judged
 * points into records, and `Rate` then looks up each point of a section there.
 */
#include "play/analysis/SequenceGraph.h"

#include <fmt/core.h>

#include "engine/base/Errors.h"

namespace Zentile {

SequenceGraph::SequenceGraph(const IFumenSequence& sequence) : _duration(sequence.Duration()) {
    const std::vector<PlayPoint> points = PlayPointsOf(sequence);
    auto next = points.begin();
    for (int index = 0; index < Count; ++index) {
        const auto [start, stop] = GetSection(index);
        const auto isInside = [&](Sector at) {
            return at >= start && (index == Count - 1 ? at <= stop : at < stop);
        };
        // `next` carries on from one section to the next, which works because the points come in
        // time order and the sections adjoin. A point before 0 fits no section, so it also holds
        // back those after it.
        for (; next != points.end() && isInside(next->Position); ++next) {
            _distributions[index].push_back(*next);
            _sectionOfPoint.try_emplace({next->Note.Identifier, next->Point}, index);
        }
    }
}

std::array<int, SequenceGraph::Count> SequenceGraph::Distributions() const {
    std::array<int, Count> counts{};
    for (int index = 0; index < Count; ++index)
        counts[index] = static_cast<int>(_distributions[index].size());
    return counts;
}

std::span<const PlayPoint> SequenceGraph::GetContent(int index) const {
    if (index < 0 || index >= Count) return {};
    return _distributions[index];
}

ValueRange<Sector> SequenceGraph::GetSection(int index) const {
    return {Bound(index), Bound(std::int64_t{index} + 1)};
}

Sector SequenceGraph::Bound(std::int64_t index) const {
    // `index` is 64 bits wide, so the product does not overflow: 2'000'000'000 * 60 / 120 gives
    // 1'000'000'000.
    return Sector(static_cast<int>(_duration.Value() * index / Count));
}

int SequenceGraph::Find(Sector position) const {
    if (position < Sector::Zero || position > _duration) return -1;
    // The formula below would give 120 here, one past the last section, and would divide by zero
    // in a chart of length 0.
    if (position == _duration) return Count - 1;
    return static_cast<int>(std::int64_t{position.Value()} * Count / _duration.Value());
}

int SequenceGraph::Find(int note, int index) const {
    const auto found = _sectionOfPoint.find({note, index});
    return found == _sectionOfPoint.end() ? -1 : found->second;
}

MusicGraphRank SequenceGraph::Rate(int index, const JudgedRecords& records) const {
    using namespace JudgementSupport;
    bool anyOpen = false;
    bool anyFair = false;
    for (const PlayPoint& point : GetContent(index)) {
        const JudgedPlayPoint* judged = records.Find(point.Note.Identifier, point.Point);
        const Judgement judgement = judged ? judged->Result.Judgement : Judgement::None;
        if (IsFailed(judgement)) return MusicGraphRank::Bad;
        // A point is open when it has no record at all; one recorded as `None` is not.
        anyOpen |= judged == nullptr;
        anyFair |= IsGood(judgement) || IsGreat(judgement);
    }
    if (anyOpen) return MusicGraphRank::None;
    return anyFair ? MusicGraphRank::Good : MusicGraphRank::Perfect;
}

PlayRankDistribution SequenceGraph::Create(std::span<const JudgedPlayPoint> judgeds) const {
    JudgedRecords records;
    for (const JudgedPlayPoint& point : judgeds) {
        if (records.Find(point.Note, point.PointIndex)) {
            throw Engine::ArgumentError(
                fmt::format("point {} of note {} is judged twice", point.PointIndex, point.Note));
        }
        records.Put(point);
    }
    PlayRankDistribution distribution;
    for (int index = 0; index < Count; ++index) distribution.Ranks.push_back(Rate(index, records));
    return distribution;
}

}  // namespace Zentile
