/*
 * Drives a `MusicSelector` in a small test app and checks the messages that it publishes. The
 * fixture turns each published song, chart and list into a line of text in `heard`; a test changes
 * the selection, the candidates, the filter or the sorter and then calls `Heard`. That call steps
 * the app until no worker is busy, so it has to come before a check of a rebuilt list.
 */
#include "scenes/select/model/MusicSelector.h"

#include <gmock/gmock.h>

#include "engine/task/Workers.h"
#include "records/testing/TestRecords.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using enum GenreCategory;
using testing::ElementsAre;
using testing::IsEmpty;

/// Makes a song, whose `Extreme` chart is bought only when its id is odd.
Record<Music> Song(int id, std::string reading, GenreCategory genre) {
    using enum ContentAccessibility;
    return MakeRecord<Music>({.Identifier = id,
                              .NameKana = std::move(reading),
                              .Categories = {genre},
                              .FumenAccessibility = {StoreUnlock, StoreUnlock, id % 2 ? StoreUnlock : Lock},
                              .PlayCapability = PlayCapability{3}});
}

Record<FumenSpecification> Chart(std::string id, int music, FumenKind kind = FumenKind::Basic) {
    return MakeRecord<FumenSpecification>({.Identifier = std::move(id), .Music = music, .Kind = kind});
}

class Selector : public testing::Test {
protected:
    Selector() {
        records.App().LoadScene("[{name: Selector, MusicSelector: }]");
        records.App().Step();
        MusicSelector& model = Model();
        model.OnChangePlayMusic().Subscribe(model, [this](const Record<Music>& music) {
            heard.push_back(fmt::format("song {}", music->Identifier));
        });
        model.OnChangePlayFumen().Subscribe(model, [this](const Record<FumenSpecification>& fumen) {
            heard.push_back("chart " + fumen->Identifier);
        });
        model.OnChangeMusicList().Subscribe(model, [this](const MusicSelector::Archive& list) {
            std::string ids;
            // The ids are joined without a separator, so "321" reads as songs 3, 2 and 1 only
            // while test ids have one digit.
            for (const auto& music : list.Collections) ids += std::to_string(music->Identifier);
            heard.push_back(fmt::format("list {} at {}", ids, list.Index));
        });
        model.SetCandidates(songs);
        // Waits for the first list and drops its messages, so that a test hears only what it
        // causes itself.
        Heard();
    }

    MusicSelector& Model() { return records.App().Find<MusicSelector>("Selector"); }
    // Replaces all rules on each call, so hiding `Game` after `Pops` shows `Pops` again.
    void Hide(std::set<GenreCategory> genres) {
        records.App().Find<MusicFilter>("Selector").Reset({.category = genres});
    }
    void Sort(SortOrder order) { records.App().Find<MusicSorter>("Selector").Reset(SortMethod::Name, order); }

    /// What was published since the last call, once all rebuilds have ended.
    std::vector<std::string> Heard() {
        while (Workers::AreBusy()) records.App().Step();
        return std::exchange(heard, {});
    }

    // Declared before `records`, so it is destroyed after the app whose subscriptions write to it.
    std::vector<std::string> heard;
    TestRecords records;
    const RecordList<Music> songs{Song(1, "ア", Pops), Song(2, "カ", Game), Song(3, "サ", Anime)};
};

TEST_F(Selector, TheSelectionFollowsItsSongIsClearedWithItAndComesBackWithItsChart) {
    Model().SetCurrentFumen(Chart("a", 1));
    EXPECT_THAT(Heard(), ElementsAre("song 1", "chart a"));
    Sort(SortOrder::Descending);
    // Song 1 moves from index 0 to 2 and stays selected, so the list alone is published.
    EXPECT_THAT(Heard(), ElementsAre("list 321 at 2"));
    Sort(SortOrder::Descending);
    // The same order again yields an equal list, and nothing is published.
    EXPECT_THAT(Heard(), IsEmpty());

    Hide({Pops});
    // The default records show up as id 0 and an empty chart id, and index -1 means that the list
    // holds no selected song.
    EXPECT_THAT(Heard(), ElementsAre("song 0", "chart ", "list 32 at -1"));
    // Song 1 is hidden now, so this chart is ignored, and "a" is what returns with the song below.
    Model().SetCurrentFumen(Chart("b", 1));
    EXPECT_THAT(Heard(), IsEmpty());
    Hide({});
    EXPECT_THAT(Heard(), ElementsAre("song 1", "chart a", "list 321 at 2"));
}

TEST_F(Selector, OnlyASongThatIsNotListedClearsTheSelection) {
    Model().SetCurrentMusic(songs[1]);
    Heard();
    // Setting the current song again, the default record or null publishes nothing.
    for (const Record<Music>& music : {songs[1], Music::Default(), Record<Music>()})
        Model().SetCurrentMusic(music);
    EXPECT_THAT(Heard(), IsEmpty());
    Model().SetCurrentMusic(Song(9, "ン", Pops));
    EXPECT_THAT(Heard(), ElementsAre("song 0", "chart "));
}

TEST_F(Selector, UnlimitedListsWhatIsBoughtAndFallsBackOnItsFirstSong) {
    Model().SetCurrentPlayCategory(MusicPlayCategory::Unlimited);
    // In this category an empty selection falls back on the first listed song, so song 1 follows
    // the list.
    EXPECT_THAT(Heard(), ElementsAre("list 123 at 0", "song 1", "chart "));
    // The `Extreme` chart of song 2 is locked, so picking it leaves songs 1 and 3 listed, and the
    // selection falls back on song 1.
    Model().SetCurrentFumen(Chart("b", 2, FumenKind::Extreme));
    EXPECT_THAT(Heard(), testing::Contains("list 13 at 0"));
    EXPECT_EQ(Model().CurrentMusic(), songs[0]);
    EXPECT_EQ(Model().CurrentFumen(), FumenSpecification::Default());

    // The other category would restore the chart of song 2.
    Sort(SortOrder::Descending);
    Heard();
    // Descending order puts song 3 first, yet song 1 is kept because it is still listed.
    EXPECT_EQ(Model().CurrentMusic(), songs[0]);
    EXPECT_EQ(Model().CurrentFumen(), FumenSpecification::Default());
}

TEST_F(Selector, EachRebuildUsesTheRulesOfItsOwnMomentAndTheyEndInOrder) {
    Model().OnEndConstructMusicList().Subscribe(Model(), [this] { heard.emplace_back("end"); });
    // All three changes are made before the app steps again. If the rebuilds read the rules late,
    // each would give "31"; instead the first drops song 1, the second reverses that list, and the
    // third drops song 2 in its place.
    Hide({Pops});
    Sort(SortOrder::Descending);
    Hide({Game});
    EXPECT_THAT(Heard(), ElementsAre("song 0", "chart ", "list 23 at -1", "end", "song 0", "chart ",
                                     "list 32 at -1", "end", "song 0", "chart ", "list 31 at -1", "end"));
}

TEST_F(Selector, ARebuildThatFailsEndsAllTheSameAndLeavesTheListToTheNext) {
    Model().OnEndConstructMusicList().Subscribe(Model(), [this] { heard.emplace_back("end"); });
    // The null candidate makes this rebuild fail: its end is still published, the app receives an
    // error, and the list of three songs stays.
    Model().SetCandidates({songs[0], nullptr});
    EXPECT_THAT(Heard(), ElementsAre("end"));
    EXPECT_THAT(records.App().TakeErrors(), ElementsAre(testing::HasSubstr("cannot be rebuilt")));
    EXPECT_EQ(Model().CurrentCandidateMusics().Collections, songs);

    Model().SetCandidates({songs[2]});
    EXPECT_THAT(Heard(), ElementsAre("song 0", "chart ", "list 3 at -1", "end"));
}

TEST_F(Selector, ASetterEndsWithTheChartThatAListenerHasPicked) {
    // This listener picks a chart while the setter is still publishing the song, so the setter's
    // last message has to carry that chart and not the reset one.
    Model().OnChangePlayMusic().Subscribe(Model(), [this](const Record<Music>& music) {
        Model().SetCurrentFumen(Chart("picked", music->Identifier));
    });
    Model().SetCurrentMusic(songs[2]);
    EXPECT_EQ(Heard().back(), "chart picked");
}

}  // namespace
}  // namespace Zentile::Testing
