/*
 * Checks what is derived from the numbers of a play: rank and clear from the total score, bonus
 * from tension and tension from bonus. It also covers how far one judgement moves the tension, and
 * how ratings are grouped for the graph.
 */
#include "core/chart/PlayResult.h"

#include <gtest/gtest.h>

#include "core/chart/PlayScore.h"

namespace Zentile {
namespace {

using enum ScoreRank;

TEST(PlayResult, EachRankBeginsAtItsScore) {
    const struct {
        int score;
        ScoreRank below, at;
    } kBounds[] = {{500'000, E, D}, {700'000, D, C},  {800'000, C, B},    {850'000, B, A},
                   {900'000, A, S}, {950'000, S, SS}, {980'000, SS, SSS}, {1'000'000, SSS, EXCELLENT}};
    // Full tension adds a bonus of 100,000, so the score passed in is the wanted total less that
    // bonus.
    const auto withTotal = [](int score) { return PlayResult(score - 100'000, PlayTension(1024), 0, false); };
    for (const auto& [score, below, at] : kBounds) {
        EXPECT_EQ(withTotal(score - 1).Rating, below) << score;
        EXPECT_EQ(withTotal(score).Rating, at) << score;
    }
    // A play is cleared from 700,000 on, the score at which rank C begins.
    EXPECT_FALSE(withTotal(699'999).IsClear);
    EXPECT_TRUE(withTotal(700'000).IsClear);
    EXPECT_EQ(PlayResult::Default, PlayResult(0, PlayTension(0), 0, false));
}

TEST(PlayResult, BonusAndTensionFollowEachOtherTruncated) {
    // The bonus is tension * 100,000 / 1024: a tension of 1 gives 97.66, cut to 97.
    for (const auto [tension, bonus] : {std::pair{1, 97}, {512, 50'000}, {1024, 100'000}}) {
        EXPECT_EQ(PlayResult(0, PlayTension(tension), 0, false).BonusScore, bonus);
    }
    // Truncating both ways loses a step: 97 * 1024 / 100,000 is 0.99, so the bonus of tension 1
    // reads back as 0. A bonus far too large stops at the full 1024.
    for (const auto [bonus, tension] : {std::pair{97, 0}, {100, 1}, {50'000, 512}, {2'000'000'000, 1024}}) {
        EXPECT_EQ(PlayResult(0, bonus, None, false, 0, false).Tension.Value(), tension);
    }
}

TEST(PlayTension, StepsAreLargerOnShortCharts) {
    const struct {
        // The step is delta * 1024 / points: 2 on 512 points adds 4. On 3000 points that would
        // fall below delta, so delta itself is the step. The sum stays within 0 and 1024, and a
        // chart of 0 points changes nothing.
        int delta, points, expected;
    } kSteps[] = {{2, 4, 1012},   {-8, 4, 0},      {2, 512, 504}, {-8, 512, 484},
                  {2, 3000, 502}, {-8, 3000, 492}, {2, 1, 1024},  {2, 0, 500}};
    for (const auto [delta, points, expected] : kSteps) {
        EXPECT_EQ(PlayTension(500).Add(delta, points).Value(), expected) << delta << " of " << points;
    }
}

TEST(PlayScore, GraphRankGroupsTheRatings) {
    using Graph = MusicGraphRank;
    // The groups change between C and B and between S and SS. 10 is one past EXCELLENT, so it is
    // no rank.
    const std::pair<ScoreRank, Graph> kRanks[] = {{None, Graph::None},
                                                  {E, Graph::Bad},
                                                  {C, Graph::Bad},
                                                  {B, Graph::Good},
                                                  {S, Graph::Good},
                                                  {SS, Graph::Perfect},
                                                  {EXCELLENT, Graph::Perfect},
                                                  {ScoreRank{10}, Graph::None}};
    for (const auto [rating, rank] : kRanks)
        EXPECT_EQ(PlayScore(0, 0, rating, false, 0, false).GraphRank(), rank);
}

}  // namespace
}  // namespace Zentile
