/*
 * Runs the chart list, the information panel and the song link together in one scene, with a
 * scripted server and another player whose Lab charts the list can show. The tests change the
 * shared selection model or tap the screen, let the rig settle so that pending replies arrive,
 * then read the rows, the panel and the model. Changes made without settling in between leave
 * earlier requests unanswered, which the test of late replies relies on.
 */
#include <gmock/gmock.h>

#include "engine/outside/testing/ScriptedServices.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/select/panels/FumenSelectList.h"
#include "scenes/select/panels/InformationPanel.h"
#include "scenes/select/testing/LabCharts.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using enum PlayDifficulty;
using testing::ElementsAre;
using testing::EndsWith;

constexpr std::string_view kScene = R"(
- {name: Model, MusicSelectModel: }
- name: Canvas
  Canvas:
  Image: {color: $surface}
  children:
    - name: Information
      template: Select/Panels/FumenInformation.template
      Rect: {left: 64, right: 64, top: 64}
      FumenInformation: {model: Model}
    - name: Charts
      template: Select/Panels/ChartList.template
      Rect: {left: 64, right: 400, top: 400, height: 336}
      FumenSelectList: {model: Model}
    - {name: Link, template: Select/Panels/MusicLink.template, ExternalMusicServiceControl: {model: Model}}
)";

class SelectionPanels : public testing::Test {
protected:
    SelectionPanels() { rig.OpenText(kScene, {"select_panels"}); }

    static MusicSelectModel& Model() { return Screen::Find<MusicSelectModel>(); }
    // The difficulty goes first, so that the song is set with the wanted difficulty already in
    // place.
    void Choose(int music, PlayDifficulty difficulty) {
        Model().SetDifficulty(difficulty);
        Model().SetMusic(MusicRecords::Get(music));
        rig.Settle();
    }

    static std::vector<std::string> RowTitles() {
        std::vector<std::string> titles;
        for (const auto& chart : Screen::Find<FumenSelectList>().Displayed())
            titles.push_back(EnumExtend::IsOfficial(chart->Kind) ? "official" : chart->Title);
        return titles;
    }
    static int SelectedRow() { return Screen::Find<ScrollableSelectableList>().Selected(); }

    Record<FumenSpecification> Upload(int music, std::string title) {
        return UploadLabChart(rig, author, music, Extreme, std::move(title));
    }
    static PlayDifficulty DifficultyOf(const Record<FumenSpecification>& chart) {
        return EnumExtend::ToDifficulty(chart->Kind);
    }

    // The rig has to stand before the author, who is added to it: members are initialized in the
    // order of declaration.
    SceneRig rig{WithEmptyLab()};
    OtherPlayer author = rig.AddPlayer("ゆきの");
};

TEST_F(SelectionPanels, BookmarksComeBeforeTheOfficialChartAndRecommendationsAfterItEachOnce) {
    const auto older = Upload(3, "older");
    const auto newer = Upload(3, "newer");
    Upload(3, "recommended");
    Bookmark(rig, older);
    // Sets the two bookmarks apart in time, as the later one is expected first.
    rig.SkipTime(1);
    Bookmark(rig, newer);

    Model().SetDifficulty(DifficultyOf(older));
    Model().SetMusic(MusicRecords::Get(3));
    // Taken before the recommendations arrive; that the same row is alive after settling shows
    // that rows were added without making the present ones anew.
    const Ref<Object> row = rig.Find<ScrollableSelectableList>().Items().at(1).item;
    rig.Settle();
    EXPECT_THAT(RowTitles(), ElementsAre("newer", "older", "official", "recommended"));
    EXPECT_TRUE(row) << "a finger may have been on it when the recommendations came";
    EXPECT_EQ(Model().Fumen()->Title, "newer");
    rig.Shoot("panels");
}

TEST_F(SelectionPanels, APickLastsThroughOtherDifficultiesButNotThroughAnotherSong) {
    const PlayDifficulty difficulty = DifficultyOf(Upload(3, "second"));
    Choose(3, difficulty);
    rig.TapLabel("second");
    EXPECT_EQ(Model().Fumen()->Title, "second");

    Model().SetDifficulty(Basic);
    EXPECT_EQ(Model().Fumen(), FumenRecords::GetOfficialFumen(3, Basic));
    Model().SetDifficulty(difficulty);
    EXPECT_EQ(Model().Fumen()->Title, "second");
    // The official chart has row 0, so the remembered pick is in row 1.
    EXPECT_EQ(SelectedRow(), 1);

    // A visit to another song drops the pick, though the difficulty stays the same.
    Choose(1, difficulty);
    Choose(3, difficulty);
    EXPECT_EQ(Model().Fumen(), FumenRecords::GetOfficialFumen(3, difficulty));
}

TEST_F(SelectionPanels, LateRepliesAndPicturesReachOnlyWhatIsChosenWhenTheyCome) {
    const PlayDifficulty difficulty = DifficultyOf(Upload(3, "late"));
    Model().SetDifficulty(difficulty);
    Model().SetMusic(MusicRecords::Get(3));
    // Song 1 replaces song 3 before the rig has settled, so the chart uploaded for song 3 must
    // stay out of the rows and the panel must end on song 1.
    Model().SetMusic(MusicRecords::Get(1));
    rig.Settle();
    EXPECT_THAT(RowTitles(), ElementsAre("official"));
    EXPECT_EQ(rig.TextAt("Canvas/Information/Names/Words/Title"), MusicRecords::Get(1)->DisplayOrientedTitle);
    EXPECT_FLOAT_EQ(rig.Find<NumberSpriteCounter>().Value(), static_cast<double>(Model().Fumen()->Level));
    EXPECT_TRUE(rig.Find<SequenceGraphView>().Graph());

    // The same for a difficulty: the uploaded chart belongs to song 3 but not to Basic.
    Model().SetMusic(MusicRecords::Get(3));
    Model().SetDifficulty(Basic);
    rig.Settle();
    EXPECT_THAT(RowTitles(), ElementsAre("official"));
}

TEST_F(SelectionPanels, AChartThatIsSetFromElsewhereKeepsItsRowWhenTheServerFails) {
    const auto chart = Upload(3, "played");
    // With the recommendations refused, the uploaded chart can get its row only from being set as
    // the chosen one.
    rig.service.script.Refuse("lab.GetRecommendSeqRanking", Server::Refusals::kMaintenance);
    Model().SetDifficulty(DifficultyOf(chart));
    Model().SetMusic(MusicRecords::Get(3));
    Model().SetFumen(chart);
    rig.Settle();
    EXPECT_THAT(RowTitles(), ElementsAre("official", "played"));
    EXPECT_EQ(SelectedRow(), 1);
    EXPECT_EQ(Model().Fumen()->Identifier, chart->Identifier);
}

TEST_F(SelectionPanels, TheLinkShowsForSongsThatHaveAPageAndEncodesEachValue) {
    auto& browser = Engine::Testing::ScriptedUrlOpener::Provide();
    EXPECT_FALSE(rig.IsShown("Canvas/Link"));
    Choose(1, Basic);
    EXPECT_FALSE(rig.IsShown("Canvas/Link"));
    Choose(5, Basic);
    EXPECT_TRUE(rig.IsShown("Canvas/Link"));

    // These characters would change the address if left raw: # starts a fragment, & a new
    // parameter, and + may be read as a space. The three UTF-8 bytes of 雪 become %E9%9B%AA.
    Model().SetMusic(MakeRecord<Music>({.Identifier = 5, .Name = "C# & 雪", .Artist = "A+B"}));
    rig.Tap("Canvas/Link");
    EXPECT_THAT(browser.opened,
                ElementsAre(EndsWith("/listen.html?aid=740216002&artist=A%2BB&song=C%23%20%26%20%E9%9B%AA")));
}

}  // namespace
}  // namespace Zentile::Testing
