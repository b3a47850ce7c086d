/*
 * Checks the parts of a chart's difficulty and the level made of them against figures worked out
 * by hand. The charts are tiny, so that each expected number can be traced to a few moments of
 * play.
 */
#include "play/analysis/MusicLevelAnalyzer.h"

#include <gtest/gtest.h>

#include "play/testing/ChartBuilder.h"

namespace Zentile {
namespace {

using namespace MusicLevelAnalyzer;

FumenData ThreeTaps(int duration) {
    return ChartBuilder(duration).Tap(150, 5).Chord(300, {5, 6}).Build();
}

TEST(MusicLevelAnalyzer, AWorkedExample) {
    const Points points = Analyze(ThreeTaps(300), HeldPanels::Counted);
    EXPECT_FLOAT_EQ(points.touch, 3.375f);
    EXPECT_FLOAT_EQ(points.move, 0.7071068f);
    EXPECT_FLOAT_EQ(points.speed, 0.353f);
    EXPECT_NEAR(points.LevelPoint(), 3.1117513, 1e-6);
    // The same notes in a chart twice as long are rated far lower.
    EXPECT_NEAR(Analyze(ThreeTaps(600), HeldPanels::Counted).LevelPoint(), 0.7178505, 1e-6);
}

TEST(MusicLevelAnalyzer, TheLevelIsCutToOneThroughTen) {
    // The points 3.11 give level 3, and 0.72 is raised to 1. The lengths 0 and -300 must give the
    // lowest level too.
    for (const auto [duration, level] : {std::pair{300, 3}, {600, 1}, {1, 10}, {0, 1}, {-300, 1}}) {
        EXPECT_EQ(CalculateLevel(ThreeTaps(duration)), level) << duration;
    }
    EXPECT_EQ(CalculateLevel(ChartBuilder(0).Build()), 1);
}

TEST(MusicLevelAnalyzer, IrregularShapesWeighMore) {
    const std::pair<ChartBuilder, float> kShapes[] = {
        {ChartBuilder().Chord(0, {0}), 1.2f},      {ChartBuilder().Chord(0, {0, 3}), 1.05f},
        {ChartBuilder().Chord(0, {0, 15}), 1.15f}, {ChartBuilder().Chord(0, {0, 3, 12, 15}), 1.15f},
        {ChartBuilder().Chord(0, {0, 1}), 1.25f},  {ChartBuilder().Chord(0, {0, 0, 3}), 1.1f}};
    for (const auto& [chart, weight] : kShapes) {
        EXPECT_FLOAT_EQ(Analyze(chart.Build(), HeldPanels::Counted).touch, weight * 1.5f);
    }
}

TEST(MusicLevelAnalyzer, AHeldPanelIsPartOfTheShape) {
    const FumenData chart = ChartBuilder(600).Hold(0, 0, 600).Tap(300, 3).Build();
    // Three moments count: the start of the hold with {0}, the tap with {0, 3} while 0 is held,
    // and the end of the hold with {0}. When held panels are ignored, the tap is a lone {3} and
    // weighs 1.2 like the others.
    EXPECT_FLOAT_EQ(Analyze(chart, HeldPanels::Counted).touch, (1.2f + 1.05f + 1.2f) * 1.5f);
    EXPECT_FLOAT_EQ(Analyze(chart, HeldPanels::Ignored).touch, 3 * 1.2f * 1.5f);
}

}  // namespace
}  // namespace Zentile
