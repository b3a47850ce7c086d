/*
 * Drives the album scene and the song list as a player would, and checks that what was chosen is
 * still there on return. `Shown` reads the choice from whichever of the two scenes is current, so
 * a snapshot taken before leaving can be compared with one taken after coming back. The fixed
 * tests each follow one path: a filter, another account, a deleted chart. `SelectionWalk` mixes
 * random choices and ways out instead, and compares the snapshots after each return.
 */
#include <gmock/gmock.h>

#include <random>

#include "net/account/AccountFile.h"
#include "net/api/Lab.h"
#include "net/api/User.h"
#include "net/request/SessionCache.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/testing/SampleReplies.h"
#include "scenes/select/album/testing/AlbumRig.h"
#include "scenes/select/model/MusicSelector.h"
#include "scenes/select/model/Positions.h"
#include "scenes/select/testing/LabCharts.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace Request;
using enum PlayDifficulty;

/// What a selection scene shows as chosen.
struct Chosen {
    int song = 0;
    PlayDifficulty difficulty = Basic;
    std::string chart;

    // Compares song, difficulty and chart together, so the same song at another chart counts as a
    // different choice.
    bool operator==(const Chosen&) const = default;
    // GoogleTest finds this by argument-dependent lookup and prints the choice readably when a
    // comparison fails.
    friend void PrintTo(const Chosen& chosen, std::ostream* out) {
        *out << "song " << chosen.song << " at " << static_cast<int>(chosen.difficulty) << ", "
             << chosen.chart;
    }
};

/// Both selection scenes are real, and the way between them and through other scenes is the player's.
class SelectionMemory : public testing::Test, protected AlbumRig {
protected:
    SelectionMemory() : AlbumRig(WithEmptyLab()) {
        MakeReal(ActivityScene::AlbumMusicSelect);
        MakeReal(ActivityScene::MusicSelect);
        for (const auto tip :
             {SceneTutorial::AlbumSelect, SceneTutorial::MusicSelect, SceneTutorial::PlusMode})
            SceneTutorialRecords::Read(tip);
    }

    bool IsInList() const { return CurrentScene() == ActivityScene::MusicSelect; }
    static MusicSelector& Selector() { return Find<MusicSelector>(); }

    // Neither branch checks for null. Where nothing is chosen the tests expect song 0, so the
    // records must be readable even then.
    Chosen Shown() const {
        if (!IsInList())
            return {Model().Music()->Identifier, Model().Difficulty(), Model().Fumen()->Identifier};
        return {Selector().CurrentMusic()->Identifier, Selector().CurrentDifficulty(),
                Selector().CurrentFumen()->Identifier};
    }
    // An empty string stands for "no album is open", and the tests compare with it.
    static std::string OpenAlbum() {
        const auto album = Model().GachaSpecification();
        return album ? album->DispName : "";
    }

    // Focusing and settling come before the search, so that the row is among the list's items when
    // it is looked up by its index. A missing row is a non-fatal failure, and the test runs on.
    void TapRow(std::string_view path, int row) {
        auto& list = Find<ScrollableSelectableList>(path);
        list.Focus(row);
        Settle();
        for (const auto& [index, item] : list.Items()) {
            if (index == row) return Tap(*item);
        }
        ADD_FAILURE() << path << " has no row " << row;
    }
    // The row is worked out from the candidates of the moment, so this holds for whatever order or
    // filter the list has.
    void ChooseInList(int song) {
        TapRow("Canvas/Songs/List", Positions::Of(Selector().CurrentCandidateMusics().Collections, song));
    }

    void VisitAndComeBack(TransitionCommand other) {
        PassThrough(std::move(other));
        Await(SystemContext::Back());
        Settle();
    }
};

// The album scene has to follow the list in two states: with an album open, it changes to the one
// that holds the new song; with none open, it stays closed.
TEST_F(SelectionMemory, TheOpenAlbumFollowsASongThatIsChosenInTheList) {
    Enter({.Fumen = ChartOf(kNeonTramline)});
    TapLabel("リスト");
    ChooseInList(kKazaguruma);
    PressBack();
    EXPECT_EQ(OpenAlbum(), "星まつり");
    EXPECT_EQ(Model().Fumen(), ChartOf(kKazaguruma));

    // A closed album must stay closed after a visit elsewhere, and no clip may play while none is
    // open.
    TapLabel("閉じる");
    VisitAndComeBack(SettingCommand{});
    EXPECT_EQ(OpenAlbum(), "");
    Await(SystemContext::Forward(PurchaseCommand{}, {.backup = true}));
    Await(SystemContext::Back());
    Settle();
    EXPECT_FALSE(Find<PreviewClipPlayer>().IsPlaying());
    TapLabel("リスト");
    ChooseInList(kFirstLight);
    PressBack();
    EXPECT_EQ(OpenAlbum(), "");
    // The song chosen in the list was kept all the while: opening its album by hand selects it and
    // starts its clip.
    TapLabel("はじまりの庭");
    EXPECT_EQ(Model().Fumen(), ChartOf(kFirstLight));
    EXPECT_TRUE(Find<PreviewClipPlayer>().IsPlaying());
}

// The command names an album and no song, so the scene shows song 0 and is silent, while the list
// still has the chart given to `Enter`.
TEST_F(SelectionMemory, AnAlbumThatIsOpenedByItselfChoosesNoSongAndTheListKeepsTheLastOne) {
    Enter({.Fumen = ChartOf(kNeonTramline, Extreme)});
    Open(AlbumSelectCommand{.Gacha = Model().GachaSpecification()});
    // The first pass checks the scene as it was opened, the second after leaving it and coming
    // back.
    for (const bool cameBack : {false, true}) {
        if (cameBack) VisitAndComeBack(SettingCommand{});
        EXPECT_EQ(OpenAlbum(), "はじまりの庭");
        EXPECT_EQ(Shown().song, 0);
        EXPECT_FALSE(Find<PreviewClipPlayer>().IsPlaying());
    }
    Shoot("album-by-itself");
    TapLabel("リスト");
    EXPECT_EQ(Selector().CurrentFumen(), ChartOf(kNeonTramline, Extreme));
}

// 星まつり is open and does not hold the song, so the command has to change the album as well as
// select the song.
TEST_F(SelectionMemory, ASongThatIsAskedForIsShownAlsoWhenAnAlbumWithoutItWasOpen) {
    Enter({.Fumen = ChartOf(kNeonTramline)});
    TapLabel("閉じる");
    TapLabel("星まつり");
    // The lottery leads here with another chart of the song, which is still the chosen one.
    Open(AlbumSelectCommand{.Fumen = ChartOf(kNeonTramline, Extreme)});
    EXPECT_EQ(OpenAlbum(), "はじまりの庭");
    EXPECT_EQ(Songs().Mode(), MusicListPopup::ActiveMode::Play);
}

TEST_F(SelectionMemory, ASongThatTheFilterHidesStaysChosen) {
    const auto hide = [](std::set<ScoreRank> ratings) { Find<MusicFilter>().Reset({.rating = ratings}); };
    Open(MusicSelectCommand{.Fumen = ChartOf(kNeonTramline, Extreme)});
    // This rating leaves no song to show, which the assertion makes sure of before the test goes
    // on.
    hide({ScoreRank::None});
    Settle();
    ASSERT_EQ(Shown().song, 0);
    VisitAndComeBack(SettingCommand{});
    // Song and chart are blank here, but the difficulty is still the chosen one.
    EXPECT_EQ(Shown(), (Chosen{.difficulty = Extreme}));
    // An empty set of ratings lifts the filter, and the command names no song, so the chart can
    // only come from the memory.
    hide({});
    Open(MusicSelectCommand{});
    EXPECT_EQ(Selector().CurrentFumen(), ChartOf(kNeonTramline, Extreme));

    // A difficulty tapped while the song is hidden must reach the hidden choice too: the same song
    // comes back at Advance instead of Extreme.
    hide({ScoreRank::None});
    Settle();
    TapLabel("ADVANCE");
    hide({});
    Open(MusicSelectCommand{});
    EXPECT_EQ(Selector().CurrentFumen(), ChartOf(kNeonTramline, Advance));
}

// The play goes straight into the records and nothing is chosen by hand. The list in plus mode
// then selects another song, which must not replace the played one in normal mode.
TEST_F(SelectionMemory, ALookAtThePlusModeFirstLeavesTheNormalOneAtWhatWasPlayedLast) {
    PlayStageRecord play = SamplePlay(1, 0, 700'000, 0);
    play.Music = kNeonTramline;
    play.Fumen = ChartOf(kNeonTramline, Extreme)->Identifier;
    PlayResultRecords::Register(MakeRecord(std::move(play)));
    PassThrough(HomePlusCommand{});
    Open(MusicSelectCommand{});
    ASSERT_NE(Shown().song, kNeonTramline) << "that song is not on the list, which selects another";
    PassThrough(HomeCommand{});
    Open(MusicSelectCommand{});
    EXPECT_EQ(Selector().CurrentFumen(), ChartOf(kNeonTramline, Extreme));
}

TEST_F(SelectionMemory, AnotherAccountBeginsAnew) {
    Open(MusicSelectCommand{.Music = MusicRecords::Get(kNeonTramline)});
    Find<MusicFilter>().Reset({.category = {GenreCategory::Pops}});
    Find<MusicSorter>().Reset(SortMethod::Artist, SortOrder::Descending);
    Settle();
    using Net::AccountFile;
    // Only the first argument is new. Token and device identifier are passed on unchanged, so that
    // one difference has to be enough to drop song, filter and sorting.
    std::ignore = AccountFile::Reset("other", AccountFile::Token(), AccountFile::DeviceIdentifier());
    Open(MusicSelectCommand{});
    EXPECT_EQ(Shown(), Chosen());
    EXPECT_FALSE(Find<MusicFilter>().IsWorking());
    EXPECT_EQ(Find<MusicSorter>().Rule(), SortRule());
}

// Runs once for a chart of the player's own and once for another player's.
TEST_F(SelectionMemory, AChartOfTheLabStaysChosenUntilItIsGoneAndShowsItsAuthorsNewName) {
    const OtherPlayer self{PlayerId(), Net::SessionCache::Instance().Session};
    const OtherPlayer other = AddPlayer("ゆきの");
    // Only the memory knows the charts.
    service.script.Refuse("lab.GetRecommendSeqRanking", Server::Refusals::kMaintenance);
    for (const OtherPlayer& author : {self, other}) {
        const auto chart = UploadLabChart(*this, author, kNeonTramline, Extreme, "終電ダッシュ");
        // Kept for the end of the loop, where the deleted chart gives way to the song's regular
        // one at this difficulty.
        const PlayDifficulty difficulty = EnumExtend::ToDifficulty(chart->Kind);
        Open(MusicSelectCommand{.Fumen = chart});
        // The author is renamed after the chart was opened, so a name remembered from then would
        // be out of date.
        As(author, [&] { Await(GameRequest::User::SetUserName("雪野")); });
        for (const TransitionCommand& scene :
             {TransitionCommand(MusicSelectCommand{}), TransitionCommand(AlbumSelectCommand{})}) {
            Open(scene);
            EXPECT_EQ(Shown().chart, chart->Identifier);
            EXPECT_TRUE(Shows("雪野"));
        }
        As(author, [&] { Await(GameRequest::Lab::DeleteSeq(chart->Identifier)); });
        Open(AlbumSelectCommand{});
        EXPECT_EQ(Model().Fumen(), ChartOf(kNeonTramline, difficulty));
        EXPECT_FALSE(Shows("終電ダッシュ"));
    }
}

/// A player who chooses at random in both scenes and both modes, and leaves in every way. Wherever he comes
/// back, he finds what he left.
class SelectionWalk : public SelectionMemory, public testing::WithParamInterface<int> {
protected:
    // Gives 0 to count - 1, so `Any(3)` is 0, 1 or 2. The count must be at least 1, which is why
    // `TapAnyRow` skips an empty list.
    int Any(int count) { return std::uniform_int_distribution(0, count - 1)(_random); }

    void TapAnyRow(std::string_view path) {
        if (const int count = Find<ScrollableSelectableList>(path).Count()) TapRow(path, Any(count));
    }

    // Cases 4 and 5 fall to the default, so a song is tapped in two of six draws.
    void ChooseSomething() {
        const char* difficulties[] = {"BASIC", "ADVANCE", "EXTREME"};
        if (!IsInList()) return ChooseInAlbums();
        switch (Any(6)) {
            case 0: return TapLabel(difficulties[Any(3)]);
            case 1: return TapLabel(Any(2) == 0 ? "昇順" : "降順");
            case 2: return TapLabel(Any(2) == 0 ? "アーティスト" : "入手順");
            case 3: return TapAnyRow("Canvas/Stage/Charts/Well/List");
            default: return TapAnyRow("Canvas/Songs/List");
        }
    }

    void ChooseInAlbums() {
        if (!Songs().IsOpened()) return TapLabel(Any(2) == 0 ? "はじまりの庭" : "星まつり");
        switch (Any(5)) {
            case 0: return TapLabel("閉じる");
            case 1: return Tap("Canvas/Songs/Window/Difficulty");
            case 2:
                // The chart list is tapped only in this mode; otherwise the draw changes nothing.
                if (Songs().Mode() == MusicListPopup::ActiveMode::Play)
                    TapAnyRow("Canvas/Songs/Window/Sheet/Chosen/Charts/List");
                return;
            default: TapAnyRow("Canvas/Songs/Window/Sheet/Well/List");
        }
    }

    /// Leaves the scene in some way, and enters a selection scene of the same mode again.
    void LeaveAndComeBack() {
        const bool isPlus = SystemContext::CurrentMode() == ActivityMode::Plus;
        const Chosen left = Shown();
        const bool wasInList = IsInList();
        const std::string album = wasInList ? "" : OpenAlbum();
        // Plus mode draws only from the first two ways, so the change between album and list is
        // tried in normal mode alone.
        switch (Any(isPlus ? 2 : 3)) {
            case 0: VisitAndComeBack(SettingCommand{}); break;
            case 1:
                if (isPlus) {
                    PassThrough(HomePlusCommand{});
                } else {
                    PassThrough(HomeCommand{});
                }
                Open(wasInList ? TransitionCommand(MusicSelectCommand{}) : AlbumSelectCommand{});
                break;
            default: TapLabel(wasInList ? "アルバム" : "リスト");
        }
        EXPECT_EQ(Shown(), left);
        // The open album is compared only when the walk left from the album scene and is in it
        // again.
        if (!wasInList && !IsInList()) {
            EXPECT_EQ(OpenAlbum(), album);
        }
    }

    void ChangeMode() {
        const bool wasPlus = SystemContext::CurrentMode() == ActivityMode::Plus;
        const Chosen left = Shown();
        PassThrough(wasPlus ? TransitionCommand(HomeCommand{}) : HomePlusCommand{});
        Open(MusicSelectCommand{});
        // The first change has nothing to compare with. Changes come after rounds 3, 7 and 11:
        // round 3 only stores its choice, and round 7 must find that one again.
        if (_leftInOtherMode) {
            EXPECT_EQ(Shown(), *_leftInOtherMode);
        }
        _leftInOtherMode = left;
    }

private:
    // Seeded by the test parameter, so a failing walk can be repeated.
    std::mt19937 _random{static_cast<std::mt19937::result_type>(GetParam())};
    std::optional<Chosen> _leftInOtherMode;
};

TEST_P(SelectionWalk, WhoComesBackFindsWhatHeLeft) {
    const OtherPlayer author = AddPlayer("ゆきの");
    for (const int song : {kFirstLight, kNeonTramline}) UploadLabChart(*this, author, song, Extreme, "譜面");
    Open(AlbumSelectCommand{});
    // Each round makes 0 to 3 choices before leaving. The loop ends at the first failure, as later
    // rounds would only repeat it.
    for (int round = 0; round < 12 && !HasFailure(); ++round) {
        for (int choice = Any(4); choice > 0; --choice) ChooseSomething();
        LeaveAndComeBack();
        if (round % 4 == 3) ChangeMode();
    }
}

// The end of the range is excluded: the seeds are 1 to 4.
INSTANTIATE_TEST_SUITE_P(Seeds, SelectionWalk, testing::Range(1, 5));

}  // namespace
}  // namespace Zentile::Testing
