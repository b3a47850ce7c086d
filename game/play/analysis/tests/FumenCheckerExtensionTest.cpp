/*
 * Pins down which charts count as playable, which notes come too close on one panel, and which
 * sets of panels two hands can reach. Small built charts sit on both sides of each limit, such as
 * 309 and 310 for the interval or 600 and 601 for the end of a hold. The last test instead goes
 * through the sets of up to five panels and compares each with its mirror images.
 */
#include "play/analysis/FumenCheckerExtension.h"

#include <gmock/gmock.h>

#include "play/testing/ChartBuilder.h"

namespace Zentile {
namespace {

using namespace FumenCheckerExtension;
using enum FumenAttribute;
using testing::ElementsAre;
using testing::Field;
using testing::Pair;

auto IsNote(int identifier) {
    return Field(&INote::Identifier, identifier);
}

// Each row adds one hard moment to a run that is `ThumbPattern` by itself, so the added notes
// decide the result. The first row differs: with 49 notes in place of 50 the run is invalid. In
// the hold rows panel 0 joins the chord {3, 12} and makes the invalid {0, 3, 12}. It still does so
// at 600, where the hold ends, but no longer at 601.
TEST(FumenChecker, AttributeFollowsTheHardestMoment) {
    const auto easy = [](int notes = 50) { return ChartBuilder().Run(10'000, notes, 100); };
    const std::pair<ChartBuilder, FumenAttribute> kCharts[] = {
        {easy(49), InvalidPattern},
        {easy(), ThumbPattern},
        {easy().Chord(0, {0, 15}), ThumbPattern},
        {easy().Tap(0, 0).Tap(309, 0), InvalidPattern},
        {easy().Chord(0, {5, 6, 9}), TechnicalPattern},
        {easy().Chord(0, {0, 3, 12}), InvalidPattern},
        {easy().Hold(0, 0, 600).Chord(300, {3, 12}), InvalidPattern},
        {easy().Hold(0, 0, 600).Chord(600, {3, 12}), InvalidPattern},
        {easy().Hold(0, 0, 600).Chord(601, {3, 12}), ThumbPattern},
        {easy().Chord(0, {1, 4, 7, 10}), TechnicalPattern},
        {easy().Chord(0, {1, 4, 7, 10, 12}), InvalidPattern}};
    for (int row = 0; const auto& [chart, attribute] : kCharts) {
        EXPECT_EQ(GetAttribute(chart.Build()), attribute) << "row " << row++;
    }
}

TEST(FumenChecker, NotesOnOnePanelNeedTheirInterval) {
    for (const int gap : {309, 310}) {
        // The four charts pair a tap or a hold with a tap or a hold. After a hold the gap counts
        // from its end, at 900, and not from its start.
        const ChartBuilder charts[] = {ChartBuilder().Tap(0, 3).Tap(gap, 3),
                                       ChartBuilder().Tap(0, 3).Hold(gap, 3, 90),
                                       ChartBuilder().Hold(0, 3, 900).Tap(900 + gap, 3),
                                       ChartBuilder().Hold(0, 3, 900).Hold(900 + gap, 3, 90)};
        for (const ChartBuilder& builder : charts) {
            const FumenData chart = builder.Build();
            const INote first = chart.Notes()[0];
            const bool isTooClose = gap < 310;
            EXPECT_EQ(ContainsOverlaps(chart), isTooClose);
            EXPECT_EQ(ExtractConflicts(chart).size(), isTooClose);
            // The overload for a single stretch of time must agree with the check of the whole
            // chart. The first note is left out of the span, as it would otherwise be compared
            // with itself.
            EXPECT_EQ(
                ExtractConflicts(chart.Notes().subspan(1), first.Position, first.End(), first.Lane).size(),
                isTooClose);
        }
    }
}

TEST(FumenChecker, OverlapsAreListedByLaneAndKind) {
    const FumenData chart = ChartBuilder()
                                .Tap(0, 5)
                                .Tap(100, 5)
                                .Tap(200, 5)
                                .Hold(450, 5, 10)
                                .Hold(600, 2, 10)
                                .Hold(700, 2, 10)
                                .Build();
    std::vector<std::pair<INote, INote>> overlaps;
    std::ranges::copy(GetOverlaps(chart), std::back_inserter(overlaps));
    // Numbered by position, the taps are 0 to 2 and the holds 3 to 5. The pair of 0 and 2 is not
    // listed, although they are only 200 apart.
    EXPECT_THAT(overlaps, ElementsAre(Pair(IsNote(4), IsNote(5)), Pair(IsNote(0), IsNote(1)),
                                      Pair(IsNote(1), IsNote(2)), Pair(IsNote(2), IsNote(3))));
    // Once 1, 2 and 5 are gone, the others are far enough apart: on lane 5, note 3 starts 450
    // after note 0. That is why 3 is not listed, though it comes 250 after 2.
    EXPECT_THAT(ExtractConflicts(chart), ElementsAre(IsNote(1), IsNote(2), IsNote(5)));
    // Around 500, tap 2 is 300 away and hold 3 ends 40 before, while tap 1 is 400 away.
    EXPECT_THAT(ExtractConflicts(chart.Notes(), Sector(500), Lane::Lane5), ElementsAre(IsNote(2), IsNote(3)));
}

TEST(FumenChecker, TheFirstOverlapOfAHeapComesWithoutTheOthers) {
    // Its pairs together would fill more than a gigabyte.
    const std::vector<ShortNote> taps(5'000, {.Position = Sector(0), .Lane = Lane::Lane0});
    const std::vector<LongNote> holds(5'000,
                                      {.Position = Sector(0), .Lane = Lane::Lane0, .Duration = Sector(10)});
    const FumenData heap(taps, holds, Sector(900), {}, {});
    // A vector of pairs would have a size, so this stops compiling if `GetOverlaps` ever returns
    // one.
    static_assert(!std::ranges::sized_range<decltype(GetOverlaps(heap))>);
    EXPECT_THAT(*GetOverlaps(heap).begin(), Pair(IsNote(0), IsNote(1)));
}

/// The tables are typed in by hand; a slip in one would break the symmetry of the grid.
TEST(FumenChecker, ReachIsTheSameInAMirror) {
    const auto isInvalid = [](int set, int hands, auto mirror) {
        std::vector<Lane> lanes;
        for (int lane = 0; lane < kLaneCount; ++lane) {
            if (set >> lane & 1) lanes.push_back(Lane{mirror(lane)});
        }
        return ContainsInvalidPatterns(lanes, hands);
    };
    for (int set = 0; set < 1 << kLaneCount; ++set) {
        const int hands = std::popcount(static_cast<unsigned>(set)) == 2 ? 1 : 2;
        if (std::popcount(static_cast<unsigned>(set)) > 5) continue;
        const bool plain = isInvalid(set, hands, [](int lane) { return lane; });
        // `lane ^ 3` reverses each row of four, so 4 becomes 7. The next line swaps rows and
        // columns, so 1 becomes 4. Together the two generate all the turns and mirrorings of the
        // square.
        ASSERT_EQ(isInvalid(set, hands, [](int lane) { return lane ^ 3; }), plain) << set;
        ASSERT_EQ(isInvalid(set, hands, [](int lane) { return lane % 4 * 4 + lane / 4; }), plain) << set;
    }
    EXPECT_THROW(ContainsInvalidPatterns(std::array{Lane{16}}, 2), Engine::MissingKeyError);
}

}  // namespace
}  // namespace Zentile
