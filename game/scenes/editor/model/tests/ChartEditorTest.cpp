/*
 * Checks the chart data and then the editor on top of it, from single taps and holds through
 * pasting and the capacity to undo and redo. Charts are compared by the places of their notes,
 * because undo and redo bring notes back under new identifiers. The last test plays long random
 * runs of edits and holds the charts it returns to against those seen at the same step.
 */
#include "scenes/editor/model/ChartEditor.h"

#include <gmock/gmock.h>

#include <random>
#include <set>

#include "play/testing/ChartBuilder.h"

namespace Zentile {
namespace {

using Outcome = ChartEditor::Outcome;
using Places = std::multiset<std::tuple<int, int, int, int>>;

/// The notes without their identifiers: start, end, lane and chip.
Places PlacesOf(const ChartEditor& editor) {
    // A multiset, since two equal notes may lie at one place and both must count.
    Places places;
    for (const INote& note : editor.Chart()->Notes()) {
        places.emplace(note.Position.Value(), note.End().Value(), static_cast<int>(note.Lane),
                       note.IsLong() ? static_cast<int>(note.AsLong()->Chip) : -1);
    }
    EXPECT_EQ(editor.Chart()->ShortNotes().size() + editor.Chart()->LongNotes().size(), places.size());
    return places;
}

std::vector<INote> NotesOf(const FumenData& chart) {
    return {chart.Notes().begin(), chart.Notes().end()};
}

TEST(EditableFumenData, NumbersItsNotesAnewFindsThemByTheirStartAndKeepsItsCapacity) {
    // The hold and the tap take 3 of the 5 timings. Another tap makes 4, so the next hold would
    // make 6 and is refused; once that tap is gone, the hold fills the chart to exactly 5.
    EditableFumenData chart(ChartBuilder(900).Hold(100, 0, 200).Tap(100, 0).Build(), 5);
    int changes = 0;
    const auto counting = chart.OnChangeSequence().Subscribe([&] { ++changes; });

    EXPECT_EQ(chart.Add(Sector(500), Lane::Lane1)->Identifier, 2);
    EXPECT_FALSE(chart.Add(Sector(600), Sector(800), Lane::Lane2, Lane::Lane3));
    EXPECT_TRUE(chart.Remove(2));
    EXPECT_EQ(chart.Add(Sector(600), Sector(800), Lane::Lane2, Lane::Lane3),
              (LongNote{3, Sector(600), Lane::Lane2, Sector(200), Lane::Lane3}));
    EXPECT_FALSE(chart.Add(Sector(500), Lane::Lane1));

    EXPECT_FALSE(chart.Remove(Sector(101), Lane::Lane0));
    // 800 is where this hold ends, not where it starts.
    EXPECT_FALSE(chart.Remove(Sector(800), Lane::Lane2));
    // A tap and a hold share this place. The tap goes first, since taps come before holds in
    // `Notes`.
    EXPECT_FALSE(chart.Remove(Sector(100), Lane::Lane0)->IsLong());
    EXPECT_TRUE(chart.Remove(Sector(100), Lane::Lane0)->IsLong());
    EXPECT_THAT(std::vector(chart.LongNotes().begin(), chart.LongNotes().end()),
                testing::ElementsAre(testing::Field(&LongNote::Identifier, 3)));
    // Two additions and three removals; the refusals and the failed searches emit nothing.
    EXPECT_EQ(changes, 5);
}

TEST(ChartEditor, ATapRemovesWhatStartsWithinTenTicksAndAHoldReplacesItInTwoSteps) {
    ChartEditor editor(ChartBuilder(900).Tap(100, 0).Tap(400, 0).Build());
    // The tap at 100 is 11 ticks away, so it stays. The next one, at 101, reaches from 91 to 111
    // and removes both.
    EXPECT_EQ(editor.Tap({Sector(111), Lane::Lane0}), Outcome::Added);
    EXPECT_EQ(editor.Tap({Sector(101), Lane::Lane0}), Outcome::Removed);
    EXPECT_EQ(PlacesOf(editor), (Places{{400, 400, 0, -1}}));

    EXPECT_EQ(editor.Hold({Sector(390), Sector(600), Lane::Lane0, Lane::Lane3}), Outcome::Added);
    EXPECT_EQ(PlacesOf(editor), (Places{{390, 600, 0, 3}}));
    // Two taps, then the removal of the note at 400, and the hold itself.
    EXPECT_EQ(editor.History().HistoryCount(), 4);
}

TEST(ChartEditor, EveryNoteLiesBetweenTheChartsBeginningAndItsEnd) {
    // Only the first tap is kept: the others start at 901 and -1, and the hold ends at 901.
    ChartEditor editor(ChartBuilder(900).Tap(100, 0).Tap(901, 1).Hold(600, 2, 301).Tap(-1, 3).Build());
    EXPECT_EQ(PlacesOf(editor), (Places{{100, 100, 0, -1}}));

    EXPECT_EQ(editor.Tap({Sector(900), Lane::Lane1}), Outcome::Nothing);
    EXPECT_EQ(editor.Tap({Sector(899), Lane::Lane1}), Outcome::Added);
    EXPECT_EQ(editor.Hold({Sector(700), Sector(903), Lane::Lane2, Lane::Lane3}), Outcome::Added);
    const Places edited{{100, 100, 0, -1}, {899, 899, 1, -1}, {700, 900, 2, 3}};
    EXPECT_EQ(PlacesOf(editor), edited);

    editor.Copy(NotesOf(ChartBuilder().Tap(0, 4).Hold(10, 5, 100).Build()), Sector::Zero);
    EXPECT_EQ(editor.Paste(Sector(901)), Outcome::Nothing);
    EXPECT_EQ(PlacesOf(editor), edited);
    // The tap lands at 850, but the hold would end past 900 and is left out.
    EXPECT_EQ(editor.Paste(Sector(850)), Outcome::Added);
    EXPECT_EQ(editor.Chart()->NoteCount(), 4);
}

TEST(ChartEditor, PastedNotesKeepTheirPlacesAmongTheBeats) {
    // The beats are 200 ticks long, and 100 from tick 800 on.
    std::vector<MusicalSign> beatLines;
    for (const int line : {0, 200, 400, 600, 800, 900, 1000, 1100}) beatLines.push_back({Sector(line)});
    const auto paste = [&](const ChartBuilder& copied, int origin, int cursor) {
        ChartEditor editor(FumenData({}, {}, Sector(1300), {}, beatLines));
        editor.Copy(NotesOf(copied.Build()), Sector(origin));
        editor.Paste(Sector(cursor));
        return PlacesOf(editor);
    };
    // Tick 200 is beat 1 and 800 is beat 4, so everything moves by three beats: 350 is beat 1.75
    // and becomes 4.75, which is 875.
    EXPECT_EQ(paste(ChartBuilder().Tap(200, 0).Tap(350, 1).Hold(400, 2, 400), 200, 800),
              (Places{{800, 800, 0, -1}, {875, 875, 1, -1}, {900, 1100, 2, 3}}));
    // Three beats back: 950 is beat 5.5 and becomes 2.5, at 500.
    EXPECT_EQ(paste(ChartBuilder().Tap(600, 0).Tap(950, 1).Hold(700, 2, 200), 600, 0),
              (Places{{0, 0, 0, -1}, {500, 500, 1, -1}, {100, 400, 2, 3}}));
    // No hold is cut below 155 ticks, and one that was shorter stays as it was.
    EXPECT_EQ(paste(ChartBuilder().Hold(0, 0, 200).Hold(0, 2, 120), 0, 800),
              (Places{{800, 955, 0, 1}, {800, 920, 2, 3}}));
    // Behind the last line the beats go on.
    EXPECT_EQ(paste(ChartBuilder().Tap(0, 0).Tap(200, 1).Tap(600, 2).Hold(200, 4, 200), 0, 1150),
              (Places{{1150, 1150, 0, -1}, {1250, 1250, 1, -1}}));
}

TEST(ChartEditor, RefusesWhatWouldReachTheCapacity) {
    // With a capacity of 2000, 1998 timings leave room for a tap (1999) but not for a hold (2000).
    const struct {
        int taps;
        Outcome tap;
        Outcome hold;
    } cases[] = {{1997, Outcome::Added, Outcome::Added},
                 {1998, Outcome::Added, Outcome::Overflow},
                 {1999, Outcome::Overflow, Outcome::Overflow}};
    for (const auto& [taps, tap, hold] : cases) {
        const FumenData chart = ChartBuilder(90'000).Run(1000, taps, 30).Build();
        EXPECT_EQ(ChartEditor(chart).Tap({Sector(0), Lane::Lane0}), tap) << taps;
        EXPECT_EQ(ChartEditor(chart).Hold({Sector(0), Sector(200), Lane::Lane0, Lane::Lane1}), hold) << taps;
    }
}

TEST(ChartEditor, UndoGivesBackTheTapThatAPastedHoldReplaced) {
    ChartEditor editor(ChartBuilder(900).Tap(300, 0).Build());
    editor.Copy(NotesOf(ChartBuilder().Hold(0, 0, 200).Build()), Sector::Zero);
    editor.Paste(Sector(300));
    EXPECT_EQ(PlacesOf(editor), (Places{{300, 500, 0, 1}}));
    // The hold must go before the tap returns: both start at 300, and a removal by place would
    // take the tap first.
    editor.Undo();
    EXPECT_EQ(PlacesOf(editor), (Places{{300, 300, 0, -1}}));
}

TEST(ChartEditor, UndoAndRedoPassThroughExactlyTheChartsThatRandomEditsMade) {
    for (unsigned seed = 0; seed < 40; ++seed) {
        std::mt19937 random(seed);
        // So coarse a grid, and so few panels, that notes meet all the time.
        const auto time = [&] { return Sector(static_cast<int>(random() % 12) * 8); };
        const auto lane = [&] { return static_cast<Lane>(random() % 2); };
        ChartEditor editor(
            ChartBuilder(900).Tap(16, 0).Tap(16, 0).Hold(16, 0, 200).Tap(24, 0).Hold(40, 1, 300).Build());
        // The notes from one random time on, which may be all or none.
        const auto someNotes = [&] {
            std::vector<INote> notes;
            std::ranges::copy_if(editor.Chart()->Notes(), std::back_inserter(notes),
                                 [from = time()](const INote& note) { return note.Position >= from; });
            return notes;
        };

        // Keyed by `Latest`, so -1 is the chart before any edit.
        std::map<int, Places> chartAfterStep{{-1, PlacesOf(editor)}};
        for (int act = 0; act < 200; ++act) {
            const unsigned choice = random() % 9;
            if (choice == 0) editor.Tap({time(), lane()});
            if (choice == 1) editor.Hold({time(), Sector(400), lane(), Lane::Lane3});
            if (choice == 2) editor.Copy(someNotes(), time());
            if (choice == 3) editor.Paste(time());
            if (choice == 4) editor.Delete(someNotes());
            if (choice == 5 || choice == 6) editor.Undo();
            if (choice >= 7) editor.Redo();

            const int step = editor.History().Latest;
            if (choice < 5) {
                // A hold that replaces is two steps, and the chart between them was not seen.
                if (choice == 1) chartAfterStep.erase(step - 1);
                // Entries beyond this step may now be out of date, but no redo gets there until a
                // new edit has overwritten or erased them.
                chartAfterStep[step] = PlacesOf(editor);
            } else if (chartAfterStep.contains(step)) {
                ASSERT_EQ(PlacesOf(editor), chartAfterStep[step]) << "seed " << seed << ", act " << act;
            }
        }
    }
}

}  // namespace
}  // namespace Zentile
