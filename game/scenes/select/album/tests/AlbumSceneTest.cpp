/*
 * Plays the album scene from the outside, with taps, typed text, flicks and back presses, and
 * checks the model, the popups, the sound and the commands that follow. The fixture adds a few
 * readers of the screen to the rig and keeps no state of its own. Tests that open the scene
 * several times rely on what the records and the cache have kept in between. Whatever starts late,
 * such as a preview or a download, is waited for with `Until` before it is checked.
 */
#include <gmock/gmock.h>

#include "core/sound/BackSoundEngine.h"
#include "engine/controls/InputField.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/sound/SoundSource.h"
#include "net/api/Stage.h"
#include "play/chart/FumenData.h"
#include "play/views/SequenceGraphView.h"
#include "records/local/UserOptionContext.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "scenes/select/album/SearchPanel.h"
#include "scenes/select/album/testing/AlbumRig.h"
#include "scenes/select/model/MusicSelector.h"
#include "scenes/select/panels/MusicSelectPanel.h"
#include "scenes/select/start/PlayModeOptionPopup.h"
#include "scenes/select/testing/LabCharts.h"
#include "scenes/select/testing/LargeLibrary.h"
#include "ui/mark/RatingMark.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using enum PlayDifficulty;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::string_view kField = "Canvas/Search/Field";
constexpr std::string_view kDifficulty = "Canvas/Songs/Window/Difficulty";

class AlbumScene : public testing::Test, protected AlbumRig {
protected:
    static bool IsPreviewing() { return Find<PreviewClipPlayer>().IsPlaying(); }

    // Reads the sound source itself, so a test hears what really plays and not what was asked for.
    static bool IsMenuMusicOn() {
        return BackSoundEngine::Instance()->GetObject().GetInTree<SoundSource>()->IsPlaying();
    }

    /// The judgements of a play that is perfect up to the middle of the chart, and missed from there on.
    std::vector<JudgedPlayPoint> HalfPlayed(const Record<FumenSpecification>& chart) {
        const FumenDataRecords::Chart notes = Await(FumenDataRecords::Load(chart));
        const std::vector<PlayPoint> points = PlayPointsOf(*notes);
        std::vector<JudgedPlayPoint> judged;
        for (const PlayPoint& point : points) {
            // The size of `judged` is the index of the point at hand. With 5 points the half is 5
            // / 2 = 2, so points 0 and 1 are perfect and the other three are missed.
            const Judgement judgement =
                judged.size() < points.size() / 2 ? Judgement::LatePerfect : Judgement::Miss;
            judged.push_back(
                {.Note = point.Note.Identifier, .PointIndex = point.Point, .Result = {judgement, 0, 0}});
        }
        return judged;
    }

    static ScoreRank RatingOfRow(int row) {
        // Rows count from 0. A row that is not there makes `at` throw, which fails the test
        // instead of reading past the end.
        return FindAll<MusicSelectPanel>().at(row)->GetObject().GetInTree<RatingMark>()->Rating();
    }

    // Types the text and gives the names of the result rows then standing, in the order in which
    // they are found; the list is empty when nothing matches.
    std::vector<std::string> Search(std::string_view text) {
        Type(kField, text);
        std::vector<std::string> names;
        for (const Ref<SearchPanel>& row : FindAll<SearchPanel>()) names.push_back(row->Name());
        return names;
    }
};

TEST_F(AlbumScene, ANewPlayerIsTaughtOncePicksASongAndPlaysIt) {
    Open(Request::AlbumSelectCommand{});
    Shoot("album-tutorial");
    Tap("AlbumTutorial");
    Shoot("album-groups");
    TapLabel("はじまりの庭");
    Shoot("album-song-tutorial");
    Tap("SongTutorial");
    Shoot("album-no-song");
    EXPECT_EQ(Songs().Mode(), MusicListPopup::ActiveMode::Idle);
    EXPECT_TRUE(IsMenuMusicOn());

    TapLabel("Neon Tramline");
    // The preview starts some time after the tap, and the menu music is checked only once it
    // plays.
    Until(IsPreviewing);
    EXPECT_FALSE(IsMenuMusicOn());
    // One tap moves the difficulty on to `Advance`, as the chart of the play command below shows.
    Tap(kDifficulty);
    Shoot("album-song");
    TapLabel("この曲で遊ぶ");
    Shoot("mode-playable");
    TapLabel("ひとりで");
    Shoot("mode-alone");
    // Empties the record of commands, so that the exact list below holds only what the start
    // button sends.
    TakeCommands();
    TapLabel("スタート");

    const auto play = Arrival<Request::PlayCommand>();
    EXPECT_EQ(play.Fumen, ChartOf(kNeonTramline, Advance));
    EXPECT_TRUE(play.Session.IsValid());
    // The order counts: the stamina is checked before the stage starts.
    EXPECT_THAT(TakeCommands(), ElementsAre("user.CheckStamina", "stage.StartStage"));
    EXPECT_EQ(StoredPlayer().stamina.points, 50 - 7);
    EXPECT_EQ(UserOptionContext::FocusedMusicSelectStyle(), MusicSelectStyle::CasualSelect);

    const PlayResult result(880'000, 100'000, ScoreRank::SSS, true, 101, true);
    // The result is filed under the session that the start has given. The records are then reset
    // before the scene opens again, so that it shows this play.
    Await(GameRequest::Stage::Result(play.Session, *play.Fumen, result, HalfPlayed(play.Fumen)));
    Await(PlayResultRecords::Reset());
    // The command is empty, so the song and chart found below can only come from the kept choice.
    // `Open` is used and not `Enter`, which would mark the tutorials as read and prove nothing
    // about the first visit.
    Open(Request::AlbumSelectCommand{});
    EXPECT_FALSE(IsShown("AlbumTutorial") || IsShown("SongTutorial"));
    EXPECT_TRUE(Songs().IsOpened());
    EXPECT_EQ(Model().Fumen(), play.Fumen);
    EXPECT_EQ(RatingOfRow(1), ScoreRank::SSS);
    // Half of the points were perfect and half missed, so the graph must hold both ranks; others
    // may stand beside them.
    EXPECT_THAT(Find<SequenceGraphView>().Ranks().Ranks,
                testing::IsSupersetOf({MusicGraphRank::Perfect, MusicGraphRank::Bad}));
    Shoot("album-song-played");
    Tap(kDifficulty);
    // The play counts for its own difficulty only, so the same row has no rank after the switch.
    EXPECT_EQ(RatingOfRow(1), ScoreRank::None);
}

// Entering at an album opens its songs over the album list. The tutorial of the list has to wait
// until back presses have closed them, as it would otherwise teach what is covered.
TEST_F(AlbumScene, TheAlbumTutorialWaitsUntilTheSongsHaveClosed) {
    Open(Request::AlbumSelectCommand{.Gacha = GachaRecords::Get(3)});
    EXPECT_FALSE(IsShown("AlbumTutorial"));
    PressBack();
    Shoot("album-locked-songs");
    PressBack();
    EXPECT_FALSE(Songs().IsOpened());
    EXPECT_TRUE(IsShown("AlbumTutorial"));
    PressBack();
    TapLabel("ヘルプ");
    Shoot("album-help");
    PressBack();
    // The press before this one closes the help; with nothing left open, this one leaves for the
    // home scene.
    PressBack();
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(AlbumScene, TheChartsGetTheRoomThatTheAlbumsSongsLeave) {
    // Enters the scene anew for each album and measures the height left to the charts, so that no
    // layout carries over from the album before.
    const auto roomIn = [this](int album) {
        Enter({.Gacha = GachaRecords::Get(album)});
        return ObjectAt("Canvas/Songs/Window/Sheet/Chosen/Charts").Get<Rect>()->Size().y;
    };
    constexpr int kOneSong = 4;
    constexpr int kThreeSongs = 1;
    constexpr int kSevenSongs = 3;
    constexpr float kRow = 128;
    EXPECT_GT(roomIn(kOneSong), roomIn(kThreeSongs) + kRow);
    EXPECT_GT(roomIn(kThreeSongs), 3 * kRow);
    // Seven songs take the most room, yet more than 1.5 * 128 = 192 units must stay for the
    // charts. After the resize the same album must leave more than 3 * 128 = 384.
    EXPECT_GT(roomIn(kSevenSongs), 1.5f * kRow);
    Resize();
    EXPECT_GT(roomIn(kSevenSongs), 3 * kRow) << "a tall screen shows all songs and has room left";
}

TEST_F(AlbumScene, ClosingTheSongsEndsThePreviewAndAnotherAlbumShowsNoneChosen) {
    Enter({.Fumen = ChartOf(kNeonTramline)});
    Until(IsPreviewing);
    TapLabel("この曲で遊ぶ");
    PressBack();
    // The back press may close the play modes only. This is an assertion that stops the test,
    // since the close button tapped next belongs to the songs.
    ASSERT_TRUE(Songs().IsOpened());
    TapLabel("閉じる");
    EXPECT_FALSE(IsPreviewing());
    EXPECT_TRUE(IsMenuMusicOn());
    // Closing the songs also clears the album in the model, so the next one starts without a
    // chosen song.
    EXPECT_FALSE(Model().GachaSpecification());

    TapLabel("星まつり");
    EXPECT_EQ(Songs().Mode(), MusicListPopup::ActiveMode::Idle);
    TapLabel("検索");
    EXPECT_FALSE(Songs().IsOpened());
    TapLabel("アルバム");
    TapLabel("星まつり");
    TapLabel("解禁");
    // A command without contents makes `value` throw, and contents of another kind make `std::get`
    // throw below, so either one fails the test.
    const auto lottery = Arrival<Request::JukeboxCommand>().Contents.value();
    EXPECT_EQ(std::get<Request::JukeboxCommand::Gacha>(lottery).Content->DispName, "星まつり");
}

TEST_F(AlbumScene, AnAlbumOpensAgainWhenItsRowWasScrolledToTheEndAndBack) {
    // The ids repeat to make the row of albums longer than the screen; with few albums it could
    // not scroll away.
    service.script.Answer("music.GetHeadlineList", R"({"headline_info_list": [{
        "headline_id": 1, "headline_name": "", "gacha_id_list": [1, 2, 3, 4, 2, 3, 4]}]})");
    RefreshRecords();
    Enter();
    TapLabel("はじまりの庭");
    TapLabel("閉じる");
    // The spot is taken while the album is in sight, as the flicks need it after the row has gone.
    const Vector2 left = Spot(Labelled("はじまりの庭")).position;
    const Vector2 right = left + Vector2{700, 0};
    for (int flick = 0; flick < 3; ++flick) Play(Hand().Flick(right, left));
    // Without this the last tap would prove nothing, for the row might never have left the screen.
    ASSERT_FALSE(Shows("はじまりの庭"));
    for (int flick = 0; flick < 3; ++flick) Play(Hand().Flick(left, right));
    TapLabel("はじまりの庭");
    EXPECT_TRUE(Songs().IsOpened());
}

TEST_F(AlbumScene, ASongTakesATapWhereItStandsRightAfterTheDifficultyHasChanged) {
    StockLibrary(*this, 12, 0);
    Enter({.Gacha = OfferOneAlbum(*this)});
    const auto title = [](int song) { return MusicRecords::Get(song)->DisplayOrientedTitle; };
    // By their readings, these are the second and the third song.
    TapLabel(title(5));
    // The second tap follows after a wait of only 0.1, while the list is still answering the
    // first. The chart checked below needs both: song 1 from the second tap and `Advance` from the
    // first.
    Play(Hand().Tap(kDifficulty).Wait(0.1).Tap(Labelled(title(1))));
    EXPECT_EQ(Model().Fumen(), ChartOf(1, Advance));
}

TEST_F(AlbumScene, ASearchFindsByReadingAndInAnyCaseAndOpensTheSongsAlbum) {
    Enter();
    TapLabel("検索");
    Shoot("album-search-empty");
    EXPECT_THAT(Search("neon"), ElementsAre("Neon Tramline"));
    // The field does not keep the emoji, as the next check shows, and an empty text finds nothing.
    EXPECT_THAT(Search("🎵"), IsEmpty());
    EXPECT_EQ(Find<InputField>().GetText(), "");
    // Read as a regular expression this would be malformed, so it shows that the text is compared
    // as it stands.
    EXPECT_THAT(Search("(."), IsEmpty());
    Shoot("album-search-none");
    EXPECT_GT(Search("ん").size(), 3);
    Shoot("album-search");

    EXPECT_THAT(Search("かざぐるま"), ElementsAre("風車まつり"));
    // The second round shows that the same result row still opens the album after its songs were
    // closed.
    for (int time = 0; time < 2; ++time) {
        TapLabel("風車まつり");
        EXPECT_EQ(Model().GachaSpecification()->DispName, "星まつり");
        EXPECT_EQ(Model().Fumen(), ChartOf(kKazaguruma));
        EXPECT_EQ(Songs().Mode(), MusicListPopup::ActiveMode::Play);
        PressBack();
    }
}

TEST_F(AlbumScene, AChartFromTheLabIsKeptOnTheWayToTheListAndBack) {
    const auto chart = UploadLabChart(*this, AddPlayer("ゆきの"), kNeonTramline, Extreme, "終電ダッシュ");
    // A chart from the lab gets its difficulty from its kind. Both scenes must arrive at this
    // value, and not at that of an official chart.
    const PlayDifficulty difficulty = EnumExtend::ToDifficulty(chart->Kind);
    // The list scene must really be entered here, since the test reads its selector and taps its
    // button to come back.
    MakeReal(ActivityScene::MusicSelect);
    Enter({.Fumen = chart});
    TapLabel("リスト");
    EXPECT_EQ(Find<MusicSelector>().CurrentFumen()->Identifier, chart->Identifier);
    EXPECT_EQ(Find<MusicSelector>().CurrentDifficulty(), difficulty);
    Until(IsPreviewing);

    TapLabel("アルバム");
    EXPECT_EQ(Model().GachaSpecification()->DispName, "はじまりの庭");
    EXPECT_EQ(Model().Fumen()->Identifier, chart->Identifier);
    EXPECT_EQ(Model().Difficulty(), difficulty);
    Until(IsPreviewing);
    EXPECT_FALSE(IsMenuMusicOn());
}

TEST_F(AlbumScene, WhoComesBackFindsTheSongAndTheAlbumThatHeLeft) {
    Enter({.Fumen = ChartOf(kNeonTramline)});
    // Leaves for the settings and returns by the system's own way back, so the scene is entered
    // with what it remembered.
    const auto comeBack = [this] {
        PassThrough(Request::SettingCommand{});
        Await(SystemContext::Back());
        Settle();
    };
    // Difficulty and song are both changed after the entry. Coming back to them shows that the
    // player's choice has replaced the chart of the first command.
    Tap(kDifficulty);
    TapLabel("First Light");
    comeBack();
    EXPECT_EQ(Model().Fumen(), ChartOf(kFirstLight, Advance));
    EXPECT_EQ(Model().GachaSpecification()->DispName, "はじまりの庭");

    // Now an album is open with no song chosen. The album must come back without one, while the
    // difficulty stays as it was.
    TapLabel("閉じる");
    TapLabel("星まつり");
    comeBack();
    EXPECT_EQ(Model().GachaSpecification()->DispName, "星まつり");
    EXPECT_EQ(Songs().Mode(), MusicListPopup::ActiveMode::Idle);
    EXPECT_EQ(Model().Difficulty(), Advance);
}

TEST_F(AlbumScene, TheChartAtWhichAnAlbumOpensIsInSight) {
    const OtherPlayer author = AddPlayer("ゆきの");
    Record<FumenSpecification> chart;
    // Eight bookmarked charts stand before the official one, which pushes it below the first rows
    // of the list.
    for (int number = 1; number <= 8; ++number) {
        chart = UploadLabChart(*this, author, kNeonTramline, Extreme, fmt::format("終電ダッシュ {}", number));
        Bookmark(*this, chart);
    }
    // The bookmarks come first.
    Enter({.Fumen = ChartOf(kNeonTramline, EnumExtend::ToDifficulty(chart->Kind))});
    Shoot("album-last-chart");
    auto& charts = Find<ScrollableSelectableList>("Canvas/Songs/Window/Sheet/Chosen/Charts/List");
    // `Selected` counts from the start of the whole list, `Items` from the first row that is
    // built. With 8 selected and an offset of 5, the row is item 3.
    const int chosen = charts.Selected() - charts.Offset();
    // A row that is not built makes `at` throw, and one out of sight cannot be reached.
    EXPECT_NO_THROW(Reach(*charts.Items().at(chosen).item));
}

TEST_F(AlbumScene, MaintenanceAtTheStartIsShownAndReboots) {
    service.script.Refuse("video.CheckVideoTerm", Server::Refusals::kMaintenance);
    Enter();
    EXPECT_TRUE(Shows("ただいまメンテナンス中です。"));
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
}

TEST_F(AlbumScene, TheDownloadFaceStaysUntilTheSongHasArrived) {
    Enter({.Fumen = ChartOf(kPocketComet)});
    Until(IsPreviewing);
    // Set by hand, because this song can be streamed, as its preview has just shown.
    Songs().SetMode(MusicListPopup::ActiveMode::Download);
    const auto download = [&] {
        TapLabel("ダウンロード");
        TapLabel("OK");
    };
    auto& device = Engine::Testing::ScriptedDevice::Provide();
    // Leaves a single free byte and keeps the former amount for the later tries.
    const auto plenty = std::exchange(device.freeBytes, std::int64_t{1});
    download();
    EXPECT_TRUE(Shows("空き容量が足りません"));
    TapLabel("OK");

    device.freeBytes = plenty;
    // There is room again but no service, so this try gets past the storage check and fails in the
    // download itself.
    service.Stop();
    download();
    Until([] { return Shows("ダウンロードに失敗しました"); });
    Settle();
    TapLabel("OK");
    // The button has to stay after a failure, as the third try below taps it again.
    EXPECT_EQ(Songs().Mode(), MusicListPopup::ActiveMode::Download);

    service.Restart();
    download();
    Until([] { return Songs().Mode() == MusicListPopup::ActiveMode::Play; });
}

TEST_F(AlbumScene, ASongThatCannotBeStreamedIsLockedAndLongNamesFitATallScreen) {
    Resize();
    // All twelve songs have to be downloaded. This scene plays without a download, so the play
    // modes open locked.
    StockLibrary(*this, 12, 0, SoundSourceKind::Download);
    Enter({.Gacha = OfferOneAlbum(*this)});
    TapLabel(MusicRecords::Get(1)->DisplayOrientedTitle);
    Shoot("album-song-tall");
    TapLabel("この曲で遊ぶ");
    EXPECT_EQ(Find<PlayModeOptionPopup>().Mode(), PlayModeOptionPopup::ActiveMode::Locked);
    Shoot("mode-locked");
    PressBack();
    PressBack();
    Shoot("album-groups-tall");
}

}  // namespace

}  // namespace Zentile::Testing
