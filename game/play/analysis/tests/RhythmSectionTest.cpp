/*
 * Checks how beat and bar lines become beats, how beats become a grid, and how far a beat has run
 * at a given time. Positions are in sectors, 300 to the second, except those given to
 * `BeatPosition`, which are in milliseconds.
 */
#include "play/analysis/RhythmSection.h"

#include <gmock/gmock.h>

namespace Zentile {
namespace {

using namespace RhythmSecionSupport;
using testing::ElementsAre;

// Puts the beats before the bars and keeps the given order, so the signs need not be sorted by
// time.
std::vector<MusicalSign> Signs(std::initializer_list<int> bars, std::initializer_list<int> beats) {
    std::vector<MusicalSign> signs;
    for (const int beat : beats) signs.push_back({Sector(beat), SeparatorSignType::Haku});
    for (const int bar : bars) signs.push_back({Sector(bar), SeparatorSignType::Measure});
    return signs;
}

RhythmSection Section(int start, int stop, int bar = 0, bool first = false) {
    return {Sector(start), Sector(stop), bar, first};
}

TEST(RhythmSection, OnlyBeatsBetweenBarLinesAndWithinTheChartCount) {
    const auto signs = Signs({900, 300, 1500}, {1800, 0, 300, 600, 1200, 900, 1500});
    // The beat from 0 starts before the first bar line, and the one from 1500 starts on the last,
    // so neither lies between two. A beat that ends right at the chart's end counts: a length of
    // 1200 keeps three beats, 1199 two.
    EXPECT_THAT(Quarry(signs, Sector(1800)),
                ElementsAre(Section(300, 600, 0, true), Section(600, 900, 0), Section(900, 1200, 1, true),
                            Section(1200, 1500, 1)));
    EXPECT_EQ(Quarry(signs, Sector(1200)).size(), 3u);
    EXPECT_EQ(Quarry(signs, Sector(1199)).size(), 2u);
}

TEST(RhythmSection, TheGridTruncatesWithinEachBeat) {
    const RhythmSection sections[] = {Section(0, 10), Section(10, 310)};
    // A third of 10 is cut to 3 and two thirds to 6. The next section counts from its own start,
    // so the lost fractions do not add up.
    EXPECT_THAT(ExtractSignaturePoints(sections, 3), ElementsAre(Sector(0), Sector(3), Sector(6), Sector(10),
                                                                 Sector(110), Sector(210), Sector(310)));
    EXPECT_THAT(ExtractSignaturePoints(sections, 0), testing::IsEmpty());
}

TEST(RhythmSection, BeatPositionRunsFromLineToLine) {
    const RhythmSection sections[] = {Section(300, 600), Section(600, 750), Section(900, 900)};
    // 1250 ms is sector 375, a quarter of the way from 300 to 600. 2000 ms is the line at 600 and
    // still ends the first beat, so it gives 1. 2700 ms is sector 810, in the gap between
    // sections, and 3000 ms meets a section of no length, which must give 0.
    const std::pair<int, double> kPositions[] = {{999, 0},    {1000, 0}, {1250, 0.25}, {2000, 1},
                                                 {2100, 0.2}, {2700, 0}, {3000, 0},    {3001, 0}};
    for (const auto [position, beat] : kPositions)
        EXPECT_EQ(BeatPosition(sections, position), beat) << position;
}

}  // namespace
}  // namespace Zentile
