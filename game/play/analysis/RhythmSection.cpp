/*
 * Cuts a chart's time into sections from one beat to the next, each with the index of its bar, and
 * derives grid points and positions within a beat from them. `Quarry` builds the sections in time
 * order, on which `BeatPosition` relies for its search.
 */
#include "play/analysis/RhythmSection.h"

#include <algorithm>

#include "core/util/Debug.h"

namespace Zentile {
namespace {

std::vector<Sector> SortedPositions(std::span<const MusicalSign> signs, SeparatorSignType kind) {
    std::vector<Sector> positions;
    for (const MusicalSign& sign : signs) {
        if (sign.SeparatorSign == kind) positions.push_back(sign.Position);
    }
    std::ranges::sort(positions);
    return positions;
}

}  // namespace

std::vector<RhythmSection> RhythmSecionSupport::Quarry(std::span<const MusicalSign> signatures,
                                                       Sector duration) {
    const std::vector<Sector> bars = SortedPositions(signatures, SeparatorSignType::Measure);
    const std::vector<Sector> beats = SortedPositions(signatures, SeparatorSignType::Haku);
    std::vector<RhythmSection> sections;
    // Each section needs a beat on either side, so fewer than two beats give none.
    for (std::size_t i = 1; i < beats.size() && beats[i] <= duration; ++i) {
        const Sector start = beats[i - 1];
        // Finds the first bar after the beat; the one before it contains the beat. With bars at 0,
        // 2000 and 4000, a beat at 2000 lies in bar 1 and opens it. A beat before the first bar,
        // or at or after the last, is logged and skipped.
        const auto nextBar = std::ranges::upper_bound(bars, start);
        if (nextBar == bars.begin() || nextBar == bars.end()) {
            Debug::Log("[Rhythm Secion Support] haku ({} [sec]) is invalid.", start.Time());
            continue;
        }
        const auto bar = nextBar - 1;
        sections.push_back({start, beats[i], static_cast<int>(bar - bars.begin()), *bar == start});
    }
    return sections;
}

std::vector<Sector> RhythmSecionSupport::ExtractSignaturePoints(std::span<const RhythmSection> sections,
                                                                int division) {
    if (sections.empty() || division == 0) return {};
    std::vector<Sector> points;
    for (const RhythmSection& section : sections) {
        points.push_back(section.StartPosition);
        // A section from 1000 to 2000 with a division of 4 gives 1000, 1250, 1500 and 1750. Its
        // end is left to the next section's start.
        for (int i = 1; i < division; ++i)
            points.push_back(section.StartPosition + section.Duration() * i / division);
    }
    points.push_back(sections.back().StopPosition);
    return points;
}

double RhythmSecionSupport::BeatPosition(std::span<const RhythmSection> sections, std::int64_t position) {
    // Takes the first section that ends at or after the position, so a position on a boundary
    // belongs to the earlier section and gives 1. In a section from 1000 to 1500 ms, 1250 gives
    // 0.5.
    const auto section = std::ranges::lower_bound(sections, position, {}, [](const RhythmSection& each) {
        return each.StopPosition.MillisecondTime();
    });
    if (section == sections.end()) return 0;
    const std::int64_t elapsed = position - section->StartPosition.MillisecondTime();
    const std::int64_t length = section->Duration().MillisecondTime();
    // A position before the first section or in a gap left by a skipped beat gives 0.
    return elapsed < 0 || length <= 0 ? 0 : static_cast<double>(elapsed) / static_cast<double>(length);
}

}  // namespace Zentile
