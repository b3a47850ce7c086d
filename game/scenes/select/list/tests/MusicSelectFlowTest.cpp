/*
 * Plays through the music selection scene as a player would: a `SceneRig` opens it with a command,
 * taps buttons by path or label, and visits other scenes to come back. `ListScene` holds the
 * helpers for the normal mode, and `PlusListScene` builds on it with an empty device for the Plus
 * mode. Most checks go through `ExpectAllAgreeOn`, which compares the parts of the screen with the
 * selector. The rig settles after a return, so that the checks see the restored list.
 */
#include <gmock/gmock.h>

#include "audio/songs/SoundAssetPool.h"
#include "core/scene/LockGuard.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "net/api/Lab.h"
#include "net/request/SessionCache.h"
#include "records/community/FestivalRecords.h"
#include "records/local/CacheAssets.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/local/UserOptionContext.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/testing/SampleReplies.h"
#include "scenes/select/model/Positions.h"
#include "scenes/select/panels/FumenSelectList.h"
#include "scenes/select/panels/InformationPanel.h"
#include "scenes/select/start/PlayModeOptionPopup.h"
#include "scenes/select/testing/LabCharts.h"
#include "scenes/select/testing/LargeLibrary.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/button/SelectableButton.h"
#include "ui/popup/wait/DownloadProgressPopup.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace Request;
using enum PlayDifficulty;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using testing::UnorderedElementsAre;

// The numbers matter to the tests: 1 to 4 are what remains when locked songs are hidden, so
// `kPocketComet`, 5, stands for a locked song.
constexpr int kFirstLight = 1, kKomorebi = 2, kNeonTramline = 3, kPocketComet = 5;

// The test framework builds a new fixture for each test, so each one starts with its own rig.
class ListScene : public testing::Test {
protected:
    static MusicSelector& Selector() { return Screen::Find<MusicSelector>(); }
    // Gives 0 while no song is selected, which the filter test relies on.
    static int SelectedSong() { return Selector().CurrentMusic()->Identifier; }
    static std::string TitleOf(int music) { return MusicRecords::Get(music)->DisplayOrientedTitle; }
    static bool IsLocked() { return Screen::Find<ContextMutex>("Overlays").IsLocked(); }

    // The ids in the order of the list, so `front()` is the song in the top row.
    static std::vector<int> Listed() {
        std::vector<int> ids;
        for (const auto& music : Selector().CurrentCandidateMusics().Collections)
            ids.push_back(music->Identifier);
        return ids;
    }

    void OpenAt(int music) { rig.Open(MusicSelectCommand{.Music = MusicRecords::Get(music)}); }

    // Scrolls to the song and lets the scene settle before looking for its item. The search
    // compares the index stored with each item, because a place in `Items()` need not be the row's
    // number. A song without an item is reported as a failure, but the test runs on.
    void TapSong(int music) {
        auto& list = rig.Find<ScrollableSelectableList>("Canvas/Songs/List");
        const int row = Positions::Of(Selector().CurrentCandidateMusics().Collections, music);
        list.Focus(row);
        rig.Settle();
        for (const auto& [index, item] : list.Items()) {
            if (index == row) return rig.Tap(*item);
        }
        ADD_FAILURE() << "song " << music << " has no row";
    }

    void VisitAndComeBack(TransitionCommand other) {
        rig.PassThrough(std::move(other));
        rig.Await(SystemContext::Back());
        rig.Settle();
    }

    // Each tap flips a switch from the state that the filter gave it on opening, so a path turns a
    // value off only if it was on before. The default label applies the edit; pass "やめる" to cancel
    // it.
    void Filter(std::initializer_list<std::string> taps, std::string_view closeWith = "決定") {
        rig.Tap("Canvas/Tools/Filter");
        for (const std::string& path : taps) rig.Tap("Filter/Window/Body/" + path);
        rig.TapLabel(closeWith);
    }

    /// Expects that chart in the song's row, the chart's row, the panel, the selector and the popup of play
    /// modes.
    static void ExpectAllAgreeOn(const Record<FumenSpecification>& chart) {
        EXPECT_EQ(Selector().CurrentFumen()->Identifier, chart->Identifier);
        EXPECT_EQ(Selector().CurrentDifficulty(), EnumExtend::ToDifficulty(chart->Kind));
        // A row number alone says little, since sorting moves the songs. It is turned back into
        // the song at that position in the list as it stands now.
        const int songRow = Screen::Find<ScrollableSelectableList>("Canvas/Songs/List").Selected();
        EXPECT_EQ(Positions::At(Selector().CurrentCandidateMusics().Collections, songRow)->Identifier,
                  chart->Music);
        const int chartRow =
            Screen::Find<ScrollableSelectableList>("Canvas/Stage/Charts/Well/List").Selected();
        EXPECT_EQ(Positions::At(Screen::Find<FumenSelectList>().Displayed(), chartRow)->Identifier,
                  chart->Identifier);
        EXPECT_EQ(Screen::TextAt("Canvas/Stage/Information/Names/Words/Title"), TitleOf(chart->Music));
        // Compared in `float` precision, so a rounding difference between the counter and the
        // chart's level does not count.
        EXPECT_FLOAT_EQ(Screen::Find<NumberSpriteCounter>("Canvas/Stage/Information/Level/Number").Value(),
                        static_cast<double>(Selector().CurrentFumen()->Level));
        EXPECT_EQ(Screen::Find<PlayModeOptionPopup>().ConsumedStamina(), Selector().CurrentFumen()->Stamina);
    }

    // Puts a play straight into the records without running the play scene. Song, chart and result
    // of the sample are all replaced, so that they describe the same play on the official chart of
    // that difficulty.
    void RecordPlay(int music, PlayDifficulty difficulty, int score, ScoreRank rank) {
        PlayStageRecord play = SamplePlay(score, 0, score, 0);
        play.Music = music;
        play.Fumen = FumenRecords::GetOfficialFumen(music, difficulty)->Identifier;
        play.Result = PlayResult(score, 0, rank, true, 100, rank >= ScoreRank::SS);
        PlayResultRecords::Register(MakeRecord(std::move(play)));
    }

    // The lab starts empty, so a test can count charts exactly: one official chart and two uploads
    // make three.
    SceneRig rig{WithEmptyLab()};
};

TEST_F(ListScene, APlayerPicksASongAndADifficultyHearsItAndPlays) {
    rig.Open(MusicSelectCommand{});
    EXPECT_THAT(Listed(), SizeIs(14));
    EXPECT_TRUE(rig.IsShown("Canvas/NoSong"));
    EXPECT_EQ(UserOptionContext::FocusedMusicSelectStyle(), MusicSelectStyle::ListSelect);
    rig.Shoot("list-none");

    // A tap on a song alone must already choose a chart, here the `Basic` one, and start the
    // preview.
    TapSong(kNeonTramline);
    ExpectAllAgreeOn(FumenRecords::GetOfficialFumen(kNeonTramline, Basic));
    EXPECT_TRUE(rig.Find<PreviewClipPlayer>().IsPlaying());
    rig.TapLabel("ADVANCE");
    const auto chart = FumenRecords::GetOfficialFumen(kNeonTramline, Advance);
    ExpectAllAgreeOn(chart);

    rig.Tap("Canvas/Actions/Play");
    // Playing takes two popups: the first asks for the way to play, the second confirms playing
    // alone.
    rig.Tap("Overlays/PlayMode/Window/Body/Ways/Play/Alone");
    rig.Tap("Overlays/Alone/Window/Body/Play");
    EXPECT_EQ(rig.Arrival<PlayCommand>().Fumen, chart);
    EXPECT_EQ(rig.Arrival<PlayCommand>().PlayCategory, MusicPlayCategory::Arcade);

    // No stage is really played here, so the result is registered by hand. The list must pick it
    // up on the way back and show it as the best score.
    RecordPlay(kNeonTramline, Advance, 961'204, ScoreRank::SS);
    rig.Await(SystemContext::Back());
    rig.Settle();
    ExpectAllAgreeOn(chart);
    EXPECT_EQ(rig.Find<NumberSpriteInteger>("Canvas/Stage/Information/Best/Score").Value(), 961'204);
    rig.Shoot("list-song");
    rig.Resize();
    rig.Shoot("list-song-tall");
}

TEST_F(ListScene, BeginsWithTheCommandsChartElseItsSongElseTheLastChoiceElseTheLastPlay) {
    // The only play on record. It decides the first opening, as there is neither a chart or song
    // in the command nor an earlier choice.
    RecordPlay(kKomorebi, Extreme, 800'000, ScoreRank::B);
    rig.Open(MusicSelectCommand{});
    ExpectAllAgreeOn(FumenRecords::GetOfficialFumen(kKomorebi, Extreme));

    rig.Open(MusicSelectCommand{.Music = MusicRecords::Get(kFirstLight), .Difficulty = Advance});
    ExpectAllAgreeOn(FumenRecords::GetOfficialFumen(kFirstLight, Advance));
    // The last play is still Komorebi, so landing on First Light shows that the last choice goes
    // before it.
    rig.Open(MusicSelectCommand{});
    ExpectAllAgreeOn(FumenRecords::GetOfficialFumen(kFirstLight, Advance));

    // The bookmark is the chart that the list would pick by itself.
    const auto bookmark =
        UploadLabChart(rig, rig.AddPlayer("ゆきの"), kNeonTramline, Extreme, "終電ダッシュ");
    Bookmark(rig, bookmark);
    // The difficulty comes from the kind of the uploaded chart, so the official chart and the
    // bookmark compete within the same difficulty.
    const auto official =
        FumenRecords::GetOfficialFumen(kNeonTramline, EnumExtend::ToDifficulty(bookmark->Kind));
    // The command contradicts itself on purpose: its chart belongs to Neon Tramline and its song
    // is First Light. The chart must win, also over the bookmark.
    rig.Open(MusicSelectCommand{.Fumen = official, .Music = MusicRecords::Get(kFirstLight)});
    ExpectAllAgreeOn(official);
}

TEST_F(ListScene, WhoComesBackFindsWhatHeChoseAndNotWhatFirstLedThere) {
    // The bookmark is the chart that the list would pick by itself.
    const auto bookmark =
        UploadLabChart(rig, rig.AddPlayer("ゆきの"), kNeonTramline, Extreme, "終電ダッシュ");
    Bookmark(rig, bookmark);
    const PlayDifficulty difficulty = EnumExtend::ToDifficulty(bookmark->Kind);
    const auto official = FumenRecords::GetOfficialFumen(kNeonTramline, difficulty);

    // The scene is opened on another song, so that a return which merely repeated the command
    // would land on First Light and fail.
    rig.Open(MusicSelectCommand{.Fumen = FumenRecords::GetOfficialFumen(kFirstLight, difficulty)});
    TapSong(kNeonTramline);
    // The item at index 1 is the official chart. Tapping it makes a choice that differs from the
    // one the list would make by itself.
    rig.Tap(*rig.Find<ScrollableSelectableList>("Canvas/Stage/Charts/Well/List").Items().at(1).item);
    ExpectAllAgreeOn(official);
    VisitAndComeBack(SettingCommand{});
    ExpectAllAgreeOn(official);
    // An empty command must find the same choice, so it was stored beyond this one visit.
    rig.Open(MusicSelectCommand{});
    ExpectAllAgreeOn(official);

    // The first song of the other mode's list selects itself.
    SceneTutorialRecords::Read(SceneTutorial::PlusMode);
    // The tutorial was marked as read first, so that it does not cover the list. The Plus list
    // opens on top of the normal one, which is still there to go back to.
    rig.Open(MusicSelectCommand{}, {.changeMode = true});
    EXPECT_NE(SelectedSong(), kNeonTramline);
    VisitAndComeBack(SettingCommand{});
    rig.PressBack();
    ExpectAllAgreeOn(official);
    // Opening afresh after the visit to Plus shows that the song selected there did not overwrite
    // the choice of the normal mode.
    rig.Open(MusicSelectCommand{});
    ExpectAllAgreeOn(official);
}

TEST_F(ListScene, ABookmarkThatIsGoneGivesWayToTheOfficialChart) {
    // The player in the same form as an added author, so that the loop can treat a chart of his
    // own and one by somebody else alike.
    const OtherPlayer self{rig.PlayerId(), Net::SessionCache::Instance().Session};
    for (const OtherPlayer& author : {self, rig.AddPlayer("ゆきの")}) {
        const auto chart = UploadLabChart(rig, author, kNeonTramline, Extreme, "消える譜面");
        Bookmark(rig, chart);
        rig.Open(MusicSelectCommand{.Fumen = chart});
        ExpectAllAgreeOn(chart);

        // Another scene has to lie on top while the chart disappears, so that the list learns of
        // it only on the way back.
        rig.PassThrough(LabCommand{});
        // The deletion is sent in the name of the author, whose chart it is.
        rig.As(author, [&] { rig.Await(GameRequest::Lab::DeleteSeq(chart->Identifier)); });
        // The records are reloaded before the return, so that the list does not find the deleted
        // chart in them.
        rig.Await(FumenRecords::Reload());
        rig.Await(SystemContext::Back());
        rig.Settle();
        ExpectAllAgreeOn(
            FumenRecords::GetOfficialFumen(kNeonTramline, EnumExtend::ToDifficulty(chart->Kind)));
    }
    // The opposite case: this chart has no bookmark but still exists, so the way back must keep it
    // and not fall back to the official one.
    const auto unlisted = UploadLabChart(rig, self, kNeonTramline, Extreme, "自分の譜面");
    rig.Open(MusicSelectCommand{.Fumen = unlisted});
    VisitAndComeBack(SettingCommand{});
    ExpectAllAgreeOn(unlisted);
}

TEST_F(ListScene, AFilterThatHidesWhatWasWonIsDropped) {
    rig.Open(MusicSelectCommand{});
    // The tap switches playable songs off. First Light is playable, so it leaves the list.
    Filter({"Locks/Switches/Playable"});
    ASSERT_THAT(Listed(), Not(Contains(kFirstLight)));
    const auto chart = FumenRecords::GetOfficialFumen(kFirstLight, Basic);
    // The command's last field marks the song as won. Without it the filter would stay and hide
    // the very song that the player is sent to see.
    rig.Open(MusicSelectCommand{chart, MusicRecords::Get(kFirstLight), Basic, /*IsWon=*/true});
    ExpectAllAgreeOn(chart);

    // One tap is enough again, because dropping the filter has put the switch back on. The scene
    // still stems from the command with the won song, yet coming back must not drop the filter a
    // second time.
    Filter({"Locks/Switches/Playable"});
    VisitAndComeBack(SettingCommand{});
    EXPECT_THAT(Listed(), Not(Contains(kFirstLight))) << "the player's own filter outlasts a way back";
}

TEST_F(ListScene, AnotherPlayersChartIsListedOnceAndCanBePlayed) {
    const OtherPlayer author = rig.AddPlayer("ゆきの");
    const auto chart = UploadLabChart(rig, author, kNeonTramline, Extreme, "終電ダッシュ");
    UploadLabChart(rig, author, kNeonTramline, Extreme, "真夜中の路面電車を追いかけてどこまでも");
    const PlayDifficulty difficulty = EnumExtend::ToDifficulty(chart->Kind);
    rig.Open(MusicSelectCommand{.Music = MusicRecords::Get(kNeonTramline), .Difficulty = difficulty});
    // The official chart and the two uploads.
    EXPECT_THAT(rig.Find<FumenSelectList>().Displayed(), SizeIs(3));
    // Neither upload is bookmarked, so the official chart is still the first choice.
    ExpectAllAgreeOn(FumenRecords::GetOfficialFumen(kNeonTramline, difficulty));
    rig.TapLabel("終電ダッシュ");
    // Reversing the songs must not disturb the chosen chart.
    rig.TapLabel("降順");
    ExpectAllAgreeOn(chart);
    rig.Shoot("list-charts");

    rig.Tap("Canvas/Actions/Play");
    rig.Tap("Overlays/PlayMode/Window/Body/Ways/Play/Alone");
    rig.Tap("Overlays/Alone/Window/Body/Play");
    const auto played = rig.Arrival<PlayCommand>().Fumen;
    EXPECT_EQ(played->Identifier, chart->Identifier);

    rig.Open(MusicSelectCommand{.Fumen = played});
    // The chart from the play command is one that the list already holds. It must be recognised by
    // its identifier, since adding it again would make four rows.
    EXPECT_THAT(rig.Find<FumenSelectList>().Displayed(), SizeIs(3));
    ExpectAllAgreeOn(chart);
}

TEST_F(ListScene, TheSelectionFollowsTheSortAndIsClearedByTheFilter) {
    OpenAt(kNeonTramline);
    const auto chart = Selector().CurrentFumen();
    rig.TapLabel("アーティスト");
    rig.TapLabel("降順");
    // Neon Tramline is first by artist in descending order, so its row has changed while the chart
    // stays selected.
    EXPECT_EQ(Listed().front(), kNeonTramline);
    ExpectAllAgreeOn(chart);

    // Closed with cancel: the switch was tapped, but neither the list nor the sign of an active
    // filter may change.
    Filter({"Genres/Switches/Pops"}, "やめる");
    EXPECT_THAT(Listed(), SizeIs(14));
    EXPECT_FALSE(rig.IsShown("Canvas/Tools/Filter/InForce"));

    // The cancelled tap has left no trace, so the switch starts on and this one tap hides the
    // genre. The selected song is hidden with it, and the selection becomes empty.
    Filter({"Genres/Switches/Pops"});
    EXPECT_THAT(Listed(), Not(Contains(kNeonTramline)));
    EXPECT_EQ(SelectedSong(), 0);
    EXPECT_TRUE(rig.IsShown("Canvas/NoSong"));
    EXPECT_TRUE(rig.IsShown("Canvas/Tools/Filter/InForce"));
    EXPECT_FALSE(rig.IsShown("Overlays/Loading"));

    rig.Tap("Canvas/Tools/Filter");
    rig.Tap("Filter/Window/Body/Levels/Switches/Level1");
    rig.Shoot("list-filter");
    // The back key closes the panel like cancel does, so level 1 must not reach the filter.
    rig.PressBack();
    EXPECT_THAT(rig.Find<MusicFilter>().DisableLevels(), IsEmpty());

    Filter({"Levels/Head/AllOff"});
    EXPECT_TRUE(rig.Shows("条件に合う曲がありません"));
    rig.Shoot("list-empty");

    // The genre is still off from before, so both groups have to be switched on. The chart then
    // returns by itself: the filter cleared the selection but did not forget the choice.
    Filter({"Levels/Head/AllOn", "Genres/Head/AllOn"});
    EXPECT_FALSE(rig.Shows("条件に合う曲がありません"));
    ExpectAllAgreeOn(chart);
}

TEST_F(ListScene, SortAndFilterOutlastTheSceneButNotTheGameAndPlusHasItsOwnFilter) {
    SceneTutorialRecords::Read(SceneTutorial::PlusMode);
    rig.Open(MusicSelectCommand{});
    rig.TapLabel("入手順");
    Filter({"Ranks/Switches/Unplayed"});
    // Only the method was tapped, so the direction is still ascending.
    const SortRule chosen{SortMethod::AcquiredDate, SortOrder::Ascending};

    rig.PassThrough(PlayCommand{});
    rig.Await(SystemContext::Back());
    rig.Settle();
    // Nobody has played yet, so every song counts as unplayed and the rule hides the whole list.
    EXPECT_TRUE(rig.Shows("条件に合う曲がありません"));
    EXPECT_TRUE(rig.Find<SelectableButton>("Canvas/Tools/Method/Acquired").IsSelected());

    rig.Open(MusicSelectCommand{}, {.changeMode = true});
    EXPECT_THAT(Listed(), SizeIs(2));
    // The sort rule is shared by both modes, while the two listed songs show that the other mode's
    // filter does not apply here.
    EXPECT_EQ(rig.Find<MusicSorter>().Rule(), chosen);
    // Set directly on the filter. A rule on locks does not count in the Plus mode, so the sign
    // must stay hidden although the set is not empty.
    rig.Find<MusicFilter>().Reset({.accessibility = {Accessibility::Lock}});
    rig.Settle();
    EXPECT_FALSE(rig.IsShown("Canvas/Tools/Filter/InForce"));
    Filter({"Genres/Switches/Pops"});
    EXPECT_THAT(Listed(), ElementsAre(kFirstLight));

    rig.PressBack();
    // Back in the normal mode its own filter is in place: the rule on unplayed songs is kept, and
    // the genre hidden in Plus has not crossed over.
    EXPECT_THAT(rig.Find<MusicFilter>().DisableRatings(), ElementsAre(ScoreRank::None));
    EXPECT_THAT(rig.Find<MusicFilter>().DisableCategories(), IsEmpty());

    // A restart of the game brings back the full list and the default sort rule.
    rig.Restart();
    rig.Open(MusicSelectCommand{});
    EXPECT_THAT(Listed(), SizeIs(14));
    EXPECT_EQ(rig.Find<MusicSorter>().Rule(), SortRule());
}

TEST_F(ListScene, TheRulesOnFestivalsAndLocksReadThePlayersRecords) {
    // The server has to know the player's festival before the scene opens, as the rule compares
    // songs with it.
    rig.ChangePlayer([](Server::Player& player) { player.festivals = {1}; });
    rig.Open(MusicSelectCommand{});
    Filter({"Locks/Switches/Locked"});
    EXPECT_THAT(Listed(), UnorderedElementsAre(1, 2, 3, 4));
    // The locks are switched on again first, otherwise both rules would narrow the list together.
    // What remains is compared with the festival's own record instead of fixed ids.
    Filter({"Locks/Head/AllOn", "Festivals/Switches/NotJoined"});
    EXPECT_THAT(Listed(),
                testing::UnorderedElementsAreArray(FestivalRecords::GetFumenCreate(1)->TargetMusics));
}

TEST_F(ListScene, ThePreviewRestsWhileAnotherSceneLiesOverTheList) {
    OpenAt(kFirstLight);
    const Ref<PreviewClipPlayer> preview = rig.Find<PreviewClipPlayer>();
    // With `backup` the list stays alive beneath the new scene, so the same player can be asked
    // before and after.
    rig.Await(SystemContext::Forward(PurchaseCommand{}, {.backup = true}));
    EXPECT_FALSE(preview->IsPlaying());
    rig.Await(SystemContext::Back());
    rig.Settle();
    EXPECT_TRUE(preview->IsPlaying());
    rig.TapLabel("EXTREME");
    ExpectAllAgreeOn(FumenRecords::GetOfficialFumen(kFirstLight, Extreme));
    EXPECT_FALSE(rig.Find<SelectableButton>("Canvas/Stage/Difficulties/Basic").IsSelected());
}

TEST_F(ListScene, ALockedSongShowsItsLocksAndEachButtonLeadsOnWithTheSelection) {
    const auto chart = FumenRecords::GetOfficialFumen(kPocketComet, Basic);
    OpenAt(kPocketComet);
    EXPECT_TRUE(rig.IsShown("Canvas/Stage/Difficulties/Extreme/Lock"));
    rig.Shoot("list-locked");
    rig.Tap("Canvas/Tools/Help");
    EXPECT_TRUE(IsLocked());
    rig.Shoot("list-help");
    rig.PressBack();
    // The first tap must lead nowhere, as this song is locked. The visits prove it: they hold the
    // jukebox alone and not the lab.
    rig.Tap("Canvas/Actions/Lab");
    rig.Tap("Canvas/Actions/Lottery");
    EXPECT_THAT(rig.TakeVisits(), ElementsAre(ActivityScene::Jukebox));
    EXPECT_EQ(std::get<JukeboxCommand::Fumen>(*rig.Arrival<JukeboxCommand>().Contents).Content, chart);

    OpenAt(kPocketComet);
    rig.TapLabel("マッチング");
    rig.Shoot("list-matching");
    rig.PressBack();
    rig.Tap("Canvas/Tools/Albums");
    EXPECT_EQ(rig.Arrival<AlbumSelectCommand>().Fumen, chart);

    // For the counterpart, First Light gets a temporary chart made from its own notes. It has to
    // be saved before the list opens; then no lock is shown and the same button does lead to the
    // lab.
    const auto notes = rig.Await(FumenDataRecords::Load(FumenRecords::GetOfficialFumen(kFirstLight, Basic)));
    rig.Await(FumenRecords::SaveTemporary(SerializableGuid(SampleGuid(1)), kFirstLight, notes, {}));
    OpenAt(kFirstLight);
    EXPECT_FALSE(rig.IsShown("Canvas/Stage/Difficulties/Extreme/Lock"));
    rig.Tap("Canvas/Actions/Lab");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Lab);
}

TEST_F(ListScene, AStartWithoutAdvertTermsGoesOnAndOneInMaintenanceReboots) {
    // The scene must open although this request gets no answer, and the popup falls back to its
    // promoted mode.
    rig.service.script.LeaveUnanswered("video.CheckVideoTerm");
    OpenAt(kPocketComet);
    EXPECT_EQ(rig.Find<PlayModeOptionPopup>().Mode(), PlayModeOptionPopup::ActiveMode::Promoted);

    rig.service.script.Answer("video.CheckVideoTerm", R"({"1": {"kind": 1}, "2": {"kind": 1}})");
    OpenAt(kPocketComet);
    EXPECT_TRUE(rig.Shows("Pocket Comet"));

    // A refusal for maintenance is different from silence: the player is told, and confirming it
    // reboots the game.
    rig.service.script.Refuse("video.CheckVideoTerm", Server::Refusals::kMaintenance);
    OpenAt(kPocketComet);
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

TEST_F(ListScene, HoldsWithTheLongestTexts) {
    StockLibrary(rig, 40, 30);
    OpenAt(kFirstLight);
    EXPECT_EQ(rig.TextAt("Canvas/Stage/Information/Tempo/Range"), "150-280");
    rig.TapLabel("EXTREME");
    rig.Shoot("list-longest");
    rig.Resize();
    rig.Shoot("list-longest-tall");
    rig.Tap("Canvas/Tools/Filter");
    rig.Shoot("list-filter-tall");
}

TEST_F(ListScene, ANewOrderMakesTheRowsOnce) {
    StockLibrary(rig, 60, 0);
    rig.Open(MusicSelectCommand{});
    TapSong(Listed().front());
    auto& list = rig.Find<ScrollableSelectableList>("Canvas/Songs/List");
    std::size_t made = 0;
    // Counting starts after the tap, so the rows made by opening and scrolling do not count.
    const Subscription counting = list.OnCreateItem().Subscribe([&] { ++made; });

    rig.TapLabel("降順");
    // The song from row 0 of 60 lands in row 59 when the order is reversed, so the list has to
    // scroll to its end.
    EXPECT_EQ(list.Selected(), 59);
    EXPECT_EQ(list.Items().back().index, 59);
    // As many items were made as are present now. A list that first filled the old position and
    // then jumped to the new one would have made more.
    EXPECT_EQ(made, list.Items().size());
}

TEST_F(ListScene, ASongThatCannotBeStreamedIsNotOfferedEvenWhenItIsOnTheDevice) {
    StockLibrary(rig, 3, 0, SoundSourceKind::Download);
    OpenAt(kFirstLight);
    // Makes sure of the precondition: the sound is on the device, so the refusal below cannot come
    // from a missing file.
    ASSERT_TRUE(SoundAssetPool::IsDownloaded(Selector().CurrentMusic()));
    rig.Tap("Canvas/Actions/Play");
    EXPECT_TRUE(rig.Shows("プレーできません"));
}

/// A player of the Plus mode who has no song on the device.
class PlusListScene : public ListScene {
protected:
    // The base class and its rig are ready when this body runs. The sounds are removed first;
    // passing through the home scene of Plus then puts the game into that mode.
    PlusListScene() {
        for (const Record<Music>& music : MusicRecords::Musics()) SoundAssetPool::Remove(music);
        rig.PassThrough(HomePlusCommand{});
    }

    void OpenAfterTutorial() {
        SceneTutorialRecords::Read(SceneTutorial::PlusMode);
        rig.Open(MusicSelectCommand{});
    }

    // One downloaded song leaves two files, so the tests expect 2 for one song and 4 for two.
    static std::vector<std::string> SoundFiles() { return CacheAssets::Get("Sounds"); }
};

TEST_F(PlusListScene, ANewPlayerSeesTheTutorialDownloadsASongAndPlaysItWithoutStamina) {
    rig.Open(MusicSelectCommand{});
    for (const int tip : {1, 2, 3}) {
        // Still unread before each of the three taps: the tutorial counts as read only after its
        // last tip.
        EXPECT_TRUE(SceneTutorialRecords::IsUnread(SceneTutorial::PlusMode));
        rig.Shoot(fmt::format("plus-tutorial-{}", tip));
        rig.Tap("Tutorial");
    }
    EXPECT_TRUE(SceneTutorialRecords::IsRead(SceneTutorial::PlusMode));
    EXPECT_THAT(Listed(), UnorderedElementsAre(kFirstLight, kKomorebi));
    for (const char* path : {"Canvas/Tools/Albums", "Canvas/Matching", "Canvas/Actions/Play"})
        EXPECT_FALSE(rig.IsShown(path)) << path;
    rig.Shoot("plus-download");

    const int song = Listed().back();
    TapSong(song);
    rig.Tap("Canvas/Actions/Download");
    rig.Shoot("plus-question");
    // Going back from the question means no, so nothing may have been stored.
    rig.PressBack();
    EXPECT_THAT(SoundFiles(), IsEmpty());
    rig.Tap("Canvas/Actions/Download");
    rig.Tap("Overlays/Question/Window/Buttons/Accept");
    EXPECT_THAT(SoundFiles(), SizeIs(2));

    // Empties the list of requests, so that the check below sees only what starting the play
    // sends.
    rig.service.TakeRequests();
    rig.Tap("Canvas/Actions/Play");
    EXPECT_FALSE(rig.IsShown("Overlays/PlayMode/Window/Body/Ways/Play/Alone/Cost"));
    rig.Shoot("plus-mode");
    rig.Tap("Overlays/PlayMode/Window/Body/Ways/Play/Alone");
    EXPECT_EQ(rig.Arrival<PlayCommand>().PlayCategory, MusicPlayCategory::Unlimited);
    // A single request shows that no other call, such as one for stamina, goes along with the
    // start.
    EXPECT_THAT(rig.service.TakeRequests(), ElementsAre("stage.StartStage"));

    rig.Await(SystemContext::Back());
    rig.Settle();
    EXPECT_FALSE(rig.IsShown("Tutorial"));
    ExpectAllAgreeOn(FumenRecords::GetOfficialFumen(song, Basic));
    rig.Tap("Canvas/Actions/Store");
    EXPECT_EQ(std::get<StoreCommand::Fumen>(*rig.Arrival<StoreCommand>().Contents).Content->Music, song);
}

TEST_F(PlusListScene, TheManagePopupDownloadsAndRemovesWhatIsTicked) {
    OpenAfterTutorial();
    rig.TapLabel("データ管理");
    // Nothing is ticked yet, so the button must not even ask.
    rig.Tap("Manage/Window/Body/Pages/Download/Action");
    EXPECT_FALSE(rig.IsShown("Overlays/Question"));
    rig.TapLabel("すべて選択");
    rig.Shoot("plus-manage-download");
    rig.Tap("Manage/Window/Body/Pages/Download/Action");
    rig.Tap("Overlays/Question/Window/Buttons/Accept");
    EXPECT_THAT(SoundFiles(), SizeIs(4));
    EXPECT_TRUE(rig.IsShown("Canvas/Actions/Play"));
    EXPECT_FALSE(rig.Find<ButtonStateSwitch>("Manage/Window/Body/Pages/Download/Action").State());
    EXPECT_TRUE(rig.Shows("すべてダウンロード済みです"));
    rig.Shoot("plus-manage-complete");

    rig.TapLabel("ダウンロード済み");
    rig.TapLabel("すべて選択");
    // Closing the popup has to forget the ticks. Otherwise the single tap below would take the
    // selected song out of the full choice, and the wrong song would be removed.
    rig.PressBack();
    rig.TapLabel("データ管理");
    rig.TapLabel(TitleOf(SelectedSong()));
    rig.Shoot("plus-manage-remove");
    rig.TapLabel("削除");
    // Two songs had four files, and only the ticked one is gone.
    EXPECT_THAT(SoundFiles(), SizeIs(2));
    EXPECT_FALSE(SoundAssetPool::IsDownloaded(Selector().CurrentMusic()));
    EXPECT_TRUE(rig.IsShown("Canvas/Actions/Download"));
}

/// A download that stalls, since the local service is too quick to be caught halfway.
struct StalledDownload final : Baskel::IDownloadWork {
    int Count() const override { return 1; }
    std::int64_t Size() const override { return 1; }
    bool IsDone() const override { return false; }
    std::shared_ptr<IDownloadWork> Retry() override { return nullptr; }
    // Reports 40 per cent once and returns a task that nothing here completes, so the popup stays
    // open. The token goes to the source, which leaves cancellation as the way to end it.
    Task<bool> Run(ProgressSink progress, CancelToken cancellation) override {
        progress(0.4f);
        return CompletionSource<bool>(cancellation).GetTask();
    }
};

TEST_F(PlusListScene, TheBackKeyDoesNotLeaveTheSceneDuringADownload) {
    OpenAfterTutorial();
    rig.Find<DownloadProgressPopup>().Open(std::make_shared<StalledDownload>());
    rig.Settle();
    // The scene below must not receive the key while the popup is waiting.
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::MusicSelect);
    rig.Shoot("plus-progress");
}

TEST_F(PlusListScene, AFailedDownloadOrPreviewIsToldAndAFullDeviceReboots) {
    OpenAfterTutorial();
    // The list is loaded before the service stops, so the download fails and not the opening of
    // the scene.
    rig.service.Stop();
    rig.Tap("Canvas/Actions/Download");
    rig.Tap("Overlays/Question/Window/Buttons/Accept");
    EXPECT_TRUE(rig.Shows("ダウンロードに失敗しました。"));
    rig.Shoot("plus-failure");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.IsShown("Canvas/Actions/Download"));

    TapSong(Listed().back());
    EXPECT_TRUE(rig.Shows("試聴を再生できませんでした"));
    // The failed preview also logs an error. It is taken out here and must be the only one up to
    // this point.
    EXPECT_THAT(rig.TakeErrors(), ElementsAre(testing::HasSubstr("preview")));
    rig.TapLabel("OK");
    rig.service.Restart();
    // The same song is tapped once more to try again. The wait is needed because the preview has
    // to be fetched before it plays.
    TapSong(SelectedSong());
    rig.Until([] { return Screen::Find<PreviewClipPlayer>().IsPlaying(); });

    // The service is running again, so only the 1000 free bytes can stop this download. Unlike the
    // failed connection above, confirming this message reboots the game.
    Engine::Testing::ScriptedDevice::Provide().freeBytes = std::int64_t{1000};
    rig.Tap("Canvas/Actions/Download");
    rig.Tap("Overlays/Question/Window/Buttons/Accept");
    EXPECT_TRUE(rig.Shows("空き容量が足りません"));
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

}  // namespace
}  // namespace Zentile::Testing
