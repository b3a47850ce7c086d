/*
 * Runs each analysis on 300 generated charts that can be read but need not make sense. Most checks
 * are loose bounds, since the point is that each call comes to an end with a usable value. The
 * seed fixes the chart, so a seed in a failure message is enough to repeat it.
 */
#include <gtest/gtest.h>

#include "play/analysis/FumenCheckerExtension.h"
#include "play/analysis/MusicLevelAnalyzer.h"
#include "play/analysis/RhythmSection.h"
#include "play/analysis/SequenceGraph.h"
#include "play/chart/FumenData.h"
#include "play/testing/HostileChart.h"

namespace Zentile {
namespace {

/// Most of this test's worth is under the sanitizers, which stop at any overflow.
TEST(HostileChart, EveryAnalysisBearsAnyChartThatCanBeRead) {
    for (unsigned seed = 0; seed < 300; ++seed) {
        const FumenData chart(HostileChartText(seed));
        const int level = MusicLevelAnalyzer::CalculateLevel(chart);
        EXPECT_TRUE(level >= 1 && level <= 10) << seed;

        FumenCheckerExtension::ContainsInvalidPatterns(chart, 2);
        // Counting the pairs walks the lazy range to its end, not just to the first pair.
        EXPECT_EQ(FumenCheckerExtension::ContainsOverlaps(chart),
                  std::ranges::distance(FumenCheckerExtension::GetOverlaps(chart)) > 0);
        // At least one note must be left without conflict, so this also needs the chart to have
        // notes.
        EXPECT_LT(FumenCheckerExtension::ExtractConflicts(chart).size(), chart.Notes().size());

        const SequenceGraph graph(chart);
        for (const INote& note : chart.Notes())
            EXPECT_LT(graph.Find(note.Position), SequenceGraph::Count) << seed;

        const auto beats = RhythmSecionSupport::Quarry(chart.MusicalSigns(), chart.Duration());
        RhythmSecionSupport::ExtractSignaturePoints(beats, 8);
        // This fails for NaN too, as a division by a beat of no length could give.
        EXPECT_GE(RhythmSecionSupport::BeatPosition(beats, 500), 0) << seed;
    }
}

}  // namespace
}  // namespace Zentile
