/*
 * Checks which section each judge point falls into, at the edges and for unusual lengths, and how
 * judgements turn into ranks. Most charts here are 1200 long, which makes each of the 120 sections
 * 10 long.
 */
#include "play/analysis/SequenceGraph.h"

#include <gtest/gtest.h>

#include <numeric>

#include "play/testing/ChartBuilder.h"

namespace Zentile {
namespace {

int Total(const SequenceGraph& graph) {
    const auto counts = graph.Distributions();
    return std::reduce(counts.begin(), counts.end());
}

TEST(SequenceGraph, PointsFallIntoTheirSections) {
    const SequenceGraph graph(
        ChartBuilder(1200).Tap(9, 0).Hold(10, 1, 1189).Tap(1200, 2).Tap(1201, 3).Build());
    EXPECT_EQ(graph.Find(0, 0), 0);
    EXPECT_EQ(graph.Find(1, 0), 1);
    EXPECT_EQ(graph.Find(1, 1), 119);
    EXPECT_EQ(graph.Find(2, 0), 119);
    EXPECT_EQ(graph.Find(3, 0), -1);
    // The four are the first tap, the start of the hold, its end at 1199, and the tap at 1200. The
    // tap at 1201 lies after the end.
    EXPECT_EQ(Total(graph), 4);
    for (const auto [position, section] : {std::pair{-1, -1}, {9, 0}, {10, 1}, {1200, 119}, {1201, -1}}) {
        EXPECT_EQ(graph.Find(Sector(position)), section) << position;
    }
    EXPECT_TRUE(graph.GetContent(120).empty());
}

TEST(SequenceGraph, OddLengths) {
    // At a length of 100 section 0 runs from 0 to 0 and holds nothing, so the point goes to
    // section 1. At length 0 only the last section can hold it, as it alone includes its stop.
    EXPECT_EQ(SequenceGraph(ChartBuilder(100).Tap(0, 0).Build()).Find(0, 0), 1);
    EXPECT_EQ(SequenceGraph(ChartBuilder(0).Tap(0, 0).Build()).Find(0, 0), 119);
    EXPECT_EQ(Total(SequenceGraph(ChartBuilder(1200).Tap(-1, 0).Tap(5, 0).Build())), 0);

    // Position times 120 is far beyond 32 bits here, so this fails if the arithmetic is ever
    // narrowed.
    const SequenceGraph endless(ChartBuilder(2'000'000'000).Tap(1'000'000'000, 0).Build());
    EXPECT_EQ(endless.Find(0, 0), 60);
    EXPECT_EQ(endless.Find(Sector(1'000'000'000)), 60);
}

TEST(SequenceGraph, ASectionIsRatedByItsWorstPoint) {
    using enum Judgement;
    const SequenceGraph graph(ChartBuilder(1200).Chord(0, {0, 1}).Build());
    // Judgement i goes to note i of the chord. A play with one judgement leaves the second note
    // open, and that outranks `Good`; a failed point outranks even that.
    const std::pair<std::vector<Judgement>, MusicGraphRank> kPlays[] = {
        {{Miss}, MusicGraphRank::Bad},
        {{LatePerfect, FastBad}, MusicGraphRank::Bad},
        {{FastGood}, MusicGraphRank::None},
        {{FastPerfect, LateGreat}, MusicGraphRank::Good},
        {{FastGood, LatePerfect}, MusicGraphRank::Good},
        {{FastPerfect, None}, MusicGraphRank::Perfect}};
    for (const auto& [judgements, rank] : kPlays) {
        std::vector<JudgedPlayPoint> points;
        for (const Judgement judgement : judgements) {
            points.push_back({.Note = static_cast<int>(points.size()), .Result = {judgement}});
        }
        std::vector expected(120, MusicGraphRank::Perfect);
        expected[0] = rank;
        EXPECT_EQ(graph.Create(points).Ranks, expected);
    }
    // Two default points name the same note and point, so the second is a duplicate.
    EXPECT_THROW(graph.Create(std::vector<JudgedPlayPoint>(2)), Engine::ArgumentError);
}

}  // namespace
}  // namespace Zentile
