/*
 * Plays through the Lab's search, rankings, chart details and author pages by taps, typed text and
 * the back key, and checks what is then shown, stored or asked of the service. The fixture reaches
 * objects by their path or by their label. Through the service a test can refuse a command, lose
 * its reply or leave it unanswered, and it undoes this with Restore where later steps need the
 * command. TakeRequests also empties the log, so calling it just before a step leaves that step's
 * requests alone for the next call.
 */
#include <gmock/gmock.h>

#include "engine/controls/Button.h"
#include "net/api/Lab.h"
#include "net/api/LabLists.h"
#include "records/songs/FumenRecords.h"
#include "scenes/lab/browse/LabEditFumenPopup.h"
#include "scenes/lab/card/EditFumenCard.h"
#include "scenes/lab/testing/LabRig.h"
#include "server/master/Chart.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace ::testing;
namespace Refusals = Server::Refusals;

const std::string kHome = "Canvas/Pages/Home";
const std::string kSearch = "Canvas/Pages/Search";
const std::string kRanking = "Canvas/Pages/Ranking";
const std::string kAuthor = "Canvas/Pages/Author";
const std::string kDetails = "Details/Window/Body";
constexpr const char* kReturn = "Canvas/Heading/Return";

// Counts down, so zero or a negative number gives an empty text.
std::string Repeated(std::string_view text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
}

class LabBrowseTest : public Test, public Zentile::Testing::LabRig {
protected:
    void OpenRanking() {
        OpenLab();
        OpenTab("Ranking");
    }

    // Form and input become parts of the paths: "Fumen" and "Id" tap Tabs/Fumen and
    // Forms/Fumen/ById, then type into Forms/Fumen/Id. The input has to be chosen before the
    // typing, and the form's tab before both. The button that starts the search is shared by the
    // forms. The Search tab must be open already.
    std::vector<std::string> Search(const std::string& form, const std::string& input,
                                    std::string_view text) {
        Tap(kSearch + "/Tabs/" + form);
        Tap(kSearch + "/Forms/" + form + "/By" + input);
        Type(kSearch + "/Forms/" + form + "/" + input, text);
        Tap(kSearch + "/Forms/Search");
        return ChartsIn(kSearch);
    }

    // Needs the Music form in front. The song is typed by its reading but tapped by its title,
    // which is written in other letters.
    void OpenChartsOfFirstLight() {
        Type(kSearch + "/Forms/Music/Name", "ふぁーすと");
        TapLabel("First Light");
    }

    // Gives an empty text while the page is hidden, so one comparison tells both whether a page is
    // open and whose it is.
    static std::string AuthorShown() {
        return IsShown(kAuthor) ? TextAt(kAuthor + "/Window/Profile/Name") : "";
    }

    /// Expects that message, and closes it.
    void Dismiss(std::string_view message) {
        // A missing message is recorded without ending the test, and the tap on OK still follows.
        EXPECT_TRUE(Shows(message)) << message;
        TapLabel("OK");
    }
};

TEST_F(LabBrowseTest, AStrangersChartIsFoundInEveryWay) {
    const auto author = AddPlayer("みどり");
    std::string id;
    // The chart is published in another player's name, so that the player who searches is a
    // stranger to it.
    As(author, [&] { id = Publish(1, "若葉のロンド"); });
    OpenLab();
    OpenTab("Search");
    Shoot("search-by-song");

    EXPECT_THAT(Search("Fumen", "Name", "ロンド"), ElementsAre("若葉のロンド"));
    Shoot("search-by-chart");
    EXPECT_THAT(Search("Fumen", "Id", id), ElementsAre("若葉のロンド"));
    // The name also leads to a chart by someone else, whereas the id below leads to this author's
    // chart alone. The search by author also gives a chart of a locked song, which the search by
    // level leaves out.
    EXPECT_THAT(Search("Editor", "Name", "みどり"),
                ::testing::AllOf(Contains("若葉のロンド"), Contains(kOfLockedSong)));
    Shoot("search-by-author");
    EXPECT_THAT(Search("Editor", "Id", author.id), ElementsAre("若葉のロンド"));

    Tap(kSearch + "/Tabs/Level");
    // Changing the form must take the last form's results away.
    EXPECT_THAT(ChartsIn(kSearch), IsEmpty());
    TapLabel("レベルを選ぶ");
    // Publish gives its charts level 5, so the new chart has to be among these.
    TapLabel("Lv 5");
    Tap(kSearch + "/Forms/Search");
    EXPECT_THAT(ChartsIn(kSearch), ::testing::AllOf(Contains("若葉のロンド"), Contains(kQuotable),
                                                    Not(Contains(kOfLockedSong))));
    Shoot("search-by-level");

    Tap(kSearch + "/Tabs/Music");
    Type(kSearch + "/Forms/Music/Name", "り");
    Shoot("search-songs");
    OpenChartsOfFirstLight();
    EXPECT_THAT(ChartsIn(kSearch), ::testing::AllOf(Contains("若葉のロンド"), Not(Contains(kUnquotable))));
    Shoot("search-charts-of-song");
}

TEST_F(LabBrowseTest, ResultsComeInPagesAndOnlyASearchByAuthorKeepsHiddenSongs) {
    OpenLab();
    OpenTab("Search");
    // An empty name matches without limit: 20 charts fill the first page and 4 are left for the
    // second, 24 in all.
    EXPECT_THAT(Search("Fumen", "Name", ""), SizeIs(20));
    service.TakeRequests();
    Tap(kSearch + "/Charts/List/Pager/Next");
    EXPECT_THAT(ChartsIn(kSearch), SizeIs(4));
    // The next page comes out of the reply that is already held, so turning to it asks the service
    // for nothing.
    EXPECT_THAT(service.TakeRequests(), IsEmpty());
    Shoot("search-second-page");

    // Once its song is hidden, the chart can't be found by its title any more, but its author's
    // name still leads to it.
    HideSong(1);
    EXPECT_THAT(Search("Fumen", "Name", kQuotable), IsEmpty());
    Shoot("search-none");
    EXPECT_THAT(Search("Editor", "Name", "あさぎ"), Contains(kQuotable));

    service.Stop();
    Tap(kSearch + "/Forms/Search");
    Dismiss("検索できませんでした。");
    // A failed search leaves the former results in place.
    EXPECT_THAT(ChartsIn(kSearch), Contains(kQuotable));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LabBrowseTest, ASongsChartsHoldTheBackKeyOnlyWhileTheyAreShown) {
    OpenLab();
    OpenTab("Search");
    // These are five ways to leave a song's charts: the back key, the button to the song list, a
    // new text in the filter, another form and another tab. Whatever the way, the hold on the back
    // key has to be given up.
    const std::function<void()> waysOut[] = {[&] { PressBack(); }, [&] { TapLabel("楽曲一覧"); },
                                             [&] { Type(kSearch + "/Forms/Music/Name", "x"); },
                                             [&] { Tap(kSearch + "/Tabs/Level"); }, [&] { OpenTab("Home"); }};
    for (const auto& leave : waysOut) {
        Tap(kSearch + "/Tabs/Music");
        OpenChartsOfFirstLight();
        // Without this check, the one after leaving would pass even if the charts had never taken
        // hold of the back key.
        EXPECT_FALSE(IsAtRest());
        leave();
        EXPECT_TRUE(IsAtRest());
    }
    // With no hold left over from the five rounds, a single press leaves the Lab.
    PressBack();
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(LabBrowseTest, ASearchInAScrolledListOfSongsBeginsWithItsFirstHit) {
    // The charts won here, of songs 1 to 14, are to make the list of hits long enough to be
    // scrolled.
    ChangePlayer([](Server::Player& player) {
        for (int song = 1; song <= 14; ++song)
            player.wonCharts[Server::OfficialChartId(song, Server::ChartKind::Basic)] = 1;
    });
    OpenLab();
    OpenTab("Search");
    Type(kSearch + "/Forms/Music/Name", "ー");
    Play(Hand().Wheel(kSearch + "/Songs/List", {0, -20}));
    // The song must be out of view first. Otherwise its showing after the next search would say
    // nothing about where the list begins.
    EXPECT_FALSE(Shows("硝子のオートマタ"));
    Type(kSearch + "/Forms/Music/Name", "と");
    EXPECT_TRUE(Shows("硝子のオートマタ"));
    Type(kSearch + "/Forms/Music/Name", "ない曲");
    Shoot("search-songs-none");
}

TEST_F(LabBrowseTest, TheBackKeyEndsATextEditBeforeItLeavesTheLab) {
    OpenLab();
    OpenTab("Search");
    Tap(kSearch + "/Forms/Music/Name");
    // Back is pressed while the field is still being edited, so it ends the edit and keeps the
    // text, which goes on filtering the songs. The second press, further down, is the one that
    // leaves.
    Play(Hand().Type("こもれ").Back());
    ASSERT_EQ(CurrentScene(), ActivityScene::Lab);
    EXPECT_TRUE(Shows("こもれび散歩道"));
    PressBack();
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(LabBrowseTest, EachRankingIsAskedForAndLabelledByItsCategoryAndPeriod) {
    OpenRanking();
    // The card is looked up at each use, so that the checks read the ranking as it stands after
    // the last tap.
    const auto first = [] { return ObjectAt(kRanking).GetInTree<EditFumenCard>(); };
    EXPECT_EQ(first()->Index(), 1);
    EXPECT_FALSE(first()->IsVisibleCount());
    Shoot("ranking-new");

    // The steps build on each other, since a tap changes either the category or the period and the
    // other one stays. After Plays, for example, Weekly shows the plays of this week, and
    // Downloads then shows the downloads of this week.
    const std::tuple<const char*, const char*, const char*> steps[] = {
        {"/Categories/Plays", "大風車、回る", "今月 412 プレー"},
        {"/Periods/Weekly", "Daybreak Rush", "今週 118 プレー"},
        {"/Categories/Downloads", "COMET BREAKER", "今週 41 DL"},
        {"/Periods/Daily", "茨の玉座", "今日 11 DL"},
        {"/Categories/Likes", "茨の玉座", "今日 8 いいね"}};
    for (const auto& [button, title, count] : steps) {
        service.TakeRequests();
        Tap(kRanking + button);
        // One tap costs exactly one request. A second one, or none at all, fails here.
        EXPECT_THAT(service.TakeRequests(), ElementsAre("lab.GetRankSeqInfo"));
        EXPECT_EQ(first()->FumenTitle(), title);
        EXPECT_EQ(first()->CountText(), count);
    }
    Resize();
    Shoot("ranking-counts-tall");

    service.Stop();
    Tap(kRanking + "/Categories/New");
    Dismiss("ランキングを取得できませんでした。");
    // The failed request leaves the last ranking, today's likes, on the page.
    EXPECT_EQ(first()->FumenTitle(), "茨の玉座");
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LabBrowseTest, AChartJoinsAndLeavesTheMyListAndCanBeQuoted) {
    OpenRanking();
    TapLabel(kQuotable);
    EXPECT_EQ(TextAt(kDetails + "/Figures/Vote/Number"), "5.1");
    EXPECT_FALSE(Find<LabEditFumenPopup>().IsDeletable());
    Shoot("details");
    EXPECT_FALSE(Shows("削除"));
    TapLabel("マイリストに追加");
    // The list on the home page is renewed while the Ranking tab is in front.
    EXPECT_THAT(ChartsIn(kHome), ElementsAre(kQuotable));
    Shoot("details-in-my-list");
    TapLabel("マイリストから外す");
    EXPECT_THAT(StoredPlayer().myList, IsEmpty());

    // The service's own words are not shown here. The player gets the Lab's message for this
    // action instead.
    service.script.Refuse("lab.SetMyList", {612, "not for the player"}, 1);
    TapLabel("マイリストに追加");
    Dismiss("マイリストに追加できませんでした。");
    // Adding succeeds this time, but fetching the list fails twice, and the message comes up as
    // often.
    service.script.Refuse("lab.GetMyList", Refusals::kBroken, 2);
    TapLabel("マイリストに追加");
    Dismiss("マイリストを取得できませんでした。");
    Dismiss("マイリストを取得できませんでした。");
    // The service carries out the removal and only its answer is lost. That the chart can be added
    // again afterwards shows that the button follows the true state of the list.
    service.script.LoseReply("lab.DeleteMyList");
    TapLabel("マイリストから外す");
    TapLabel("OK");
    TapLabel("マイリストに追加");

    PressBack();
    OpenTab("Home");
    // Emptied before the tap, the log shows that opening a chart from the player's list takes this
    // one request.
    service.TakeRequests();
    TapLabel(kQuotable);
    EXPECT_THAT(service.TakeRequests(), ElementsAre("lab.GetSeqInfo"));
    EXPECT_EQ(TextAt(kDetails + "/Figures/Downloads/Number"), "17");
    TapLabel("引用してつくる");
    const auto command = Arrival<Request::EditCommand>();
    EXPECT_EQ(command.Mode, EditEntryCommand::Quate);
    EXPECT_EQ(command.Fumen->Title, kQuotable);
    EXPECT_EQ(command.Cited, IdOf(kQuotable));
}

TEST_F(LabBrowseTest, ARefusalToQuoteGivesItsReason) {
    OpenRanking();
    // The reason stands where the button for quoting would be. Tapping it must do nothing, so the
    // scene is checked before the details are closed.
    for (const auto& [title, reason, picture] :
         {std::tuple{kUnquotable, "引用は許可されていません", "details-unquotable"},
          {kOfLockedSong, "楽曲が未解禁です", "details-locked"}}) {
        TapLabel(title);
        TapLabel(reason);
        Shoot(picture);
        ASSERT_EQ(CurrentScene(), ActivityScene::Lab);
        TapLabel("閉じる");
    }
}

TEST_F(LabBrowseTest, AnAuthorMayQuoteTheChartThatNobodyElseMay) {
    const std::string id = Publish(1, "若葉のロンド");
    // Publish makes a chart that may be quoted. It was stored last, so the flag is taken from the
    // end of the service's list.
    service.Change([](Server::World& world) { world.lab.back().isQuotable = false; });
    OpenRanking();
    TapLabel("若葉のロンド");
    Shoot("details-own-unquotable");
    TapLabel("引用してつくる");
    EXPECT_EQ(Arrival<Request::EditCommand>().Cited, id);
}

TEST_F(LabBrowseTest, AnOfficialChartHasNoFiguresAndOneOfAnUnknownSongShowsNoOtherSong) {
    OpenLab();
    // The popup is opened directly, with charts chosen to suit the test, and without waiting for
    // it to settle.
    const auto show = [&](Record<FumenSpecification> chart) {
        Find<LabEditFumenPopup>().Open(chart, MakeRecord<UserEvaluation>({.PlayCount = 3}), nullptr, "me",
                                       ActivityMode::Normal);
    };
    const auto jacket = [] { return Find<Image>(kDetails + "/Song/Jacket").GetSprite(); };
    // Read before any chart has been shown, this is the picture that stands in for a jacket.
    const auto placeholder = jacket();

    show(FumenRecords::GetOfficialFumen(1, PlayDifficulty::Extreme));
    Settle();
    EXPECT_EQ(TextAt(kDetails + "/Song/Grade/Level"), "7.5");
    EXPECT_EQ(TextAt(kDetails + "/Id/Text"), "-");
    // The evaluation passed in holds 3 plays, but an official chart shows a dash all the same.
    EXPECT_EQ(TextAt(kDetails + "/Figures/Plays/Number"), "-");
    EXPECT_TRUE(IsShown(kDetails + "/Actions/MyList/Deactive"));
    EXPECT_NE(jacket(), placeholder);

    // There is no Settle between these two calls, so the second chart comes while the first may
    // still be loading its jacket. A picture that arrives late must not end up beside the unknown
    // song 999.
    show(FumenRecords::GetOfficialFumen(2, PlayDifficulty::Basic));
    show(MakeRecord<FumenSpecification>(
        {.Identifier = "x", .Music = 999, .Level = 1, .Kind = FumenKind::EditBasic}));
    Settle();
    EXPECT_EQ(TextAt(kDetails + "/Song/Title"), "");
    EXPECT_EQ(jacket(), placeholder);
}

TEST_F(LabBrowseTest, TheReturnButtonAndTheBackKeyLeadOutOfTheAuthorsPages) {
    OpenRanking();
    TapLabel(kQuotable);
    TapLabel("作者のページ");
    EXPECT_EQ(AuthorShown(), "あさぎ");
    EXPECT_EQ(TextAt(kAuthor + "/Window/Profile/Id"), "ZADE-160-000-001");
    Shoot("author");
    TapLabel("市場のステップ");
    // This closes the details of the chart and leaves the author's page below them open.
    PressBack();
    EXPECT_EQ(AuthorShown(), "あさぎ");

    // The player's own page opens on top of the other author's, and the return button goes back by
    // one page, not out of both.
    TapLabel("マイページ");
    EXPECT_EQ(AuthorShown(), StoredPlayer().name);
    Shoot("author-empty");
    Tap(kReturn);
    EXPECT_EQ(AuthorShown(), "あさぎ");
    EXPECT_FALSE(Find<Button>(kReturn).IsInteractableItself());
    PressBack();
    EXPECT_EQ(AuthorShown(), "");
    Tap(kReturn);
    EXPECT_FALSE(IsShown(kReturn));

    TapLabel(kUnquotable);
    TapLabel("作者のページ");
    EXPECT_EQ(AuthorShown(), "TRAMLINE");
    // Choosing a tab closes the author's page as well.
    OpenTab("Home");
    EXPECT_EQ(AuthorShown(), "");
    TapLabel("マイページ");
    Tap(kReturn);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(LabBrowseTest, AnAuthorsPageThatComesLateOpensOverNoOtherTab) {
    Publish(1, "若葉のロンド");
    OpenRanking();
    TapLabel("マイページ");
    TapLabel("若葉のロンド");
    service.script.LeaveUnanswered("lab.GetFumenData");
    // The tap on Home falls into the time in which the author's page is still waiting for its
    // data. The answer is let through only after that.
    App().Play(Hand().Tap(Labelled("作者のページ")).Wait(1).Tap("Canvas/Tabs/Home"));
    service.script.Restore("lab.GetFumenData");
    Settle();
    // Comparing two truth values for inequality asks for exactly one of them: either Home is
    // selected or the author's page is shown, but not both and not neither.
    EXPECT_NE(Find<SelectableButton>("Canvas/Tabs/Home").IsSelected(), IsShown(kAuthor));
}

TEST_F(LabBrowseTest, TheBackKeyDoesNotLeaveTheLabWhileTheDetailsGiveWayToTheAuthorsPage) {
    OpenRanking();
    // The pauses put the key press at three different moments of the change from the details to
    // the author's page. At none of them may it leave the Lab or keep the page from opening.
    for (const double pause : {0.05, 0.15, 0.25}) {
        TapLabel(kQuotable);
        Play(Hand().Tap(Labelled("作者のページ")).Wait(pause).Back());
        EXPECT_EQ(AuthorShown(), "あさぎ") << pause;
        Tap(kReturn);
    }
}

TEST_F(LabBrowseTest, TheAuthorDeletesAChartWithoutHavingSeenTheOtherPages) {
    const std::string id = Publish(3, "消える譜面");
    const auto fan = AddPlayer("ファン");
    // This other player keeps the chart too, which shows later that a deletion reaches the lists
    // of others.
    As(fan, [&] { Await(GameRequest::Lab::SetMyList(id)); });
    // Five charts go into the player's list, so four must be left after the deletion.
    for (const std::string& each :
         {id, IdOf(kQuotable), IdOf(kUnquotable), IdOf("大風車、回る"), IdOf("茨の玉座")})
        Await(GameRequest::Lab::SetMyList(each));
    OpenLab();
    Shoot("home");
    TapLabel("マイページ");
    TapLabel("消える譜面");
    Shoot("details-own");

    service.script.Refuse("lab.DeleteSeq", Refusals::kNotYours, 1);
    TapLabel("削除");
    Shoot("delete-question");
    TapLabel("削除する");
    Dismiss(Refusals::kNotYours.message);
    // The chart is deleted at this attempt, but the app doesn't learn of it. The third attempt
    // therefore asks for a chart that is already gone, and has to end in the message of success.
    service.script.LoseReply("lab.DeleteSeq");
    TapLabel("削除");
    TapLabel("削除する");
    TapLabel("OK");
    service.script.Restore("lab.DeleteSeq");
    TapLabel("削除");
    TapLabel("削除する");
    Shoot("deleted");
    Dismiss("譜面をラボから削除しました。");

    EXPECT_EQ(IdOf("消える譜面"), "");
    EXPECT_THAT(ChartsIn(kAuthor), IsEmpty());
    EXPECT_EQ(TextAt(kAuthor + "/Window/Profile/Totals/Downloads/Number"), "0");
    // The fan was added last and so stands at the end of the players.
    EXPECT_THAT(service.State().players.back().myList, IsEmpty());
    EXPECT_THAT(ChartsIn(kHome), SizeIs(4));
    // With the ranking refused from here on, the rows on its page have to come from an earlier
    // reply, and the deleted chart may not be among them.
    service.script.Refuse("lab.GetRankSeqInfo");
    OpenTab("Ranking");
    TapLabel("OK");
    EXPECT_THAT(ChartsIn(kRanking), ::testing::AllOf(Contains(kQuotable), Not(Contains("消える譜面"))));
}

TEST_F(LabBrowseTest, ADeletedChartLeavesTheMyListWhicheverReplyFails) {
    // In the first case the answer to the deletion is lost. In the second the deletion is
    // confirmed, but the list fetched after it is refused once.
    const std::function<void()> outages[] = {
        [&] { service.script.LoseReply("lab.DeleteSeq"); },
        [&] { service.script.Refuse("lab.GetMyList", Refusals::kBroken, 1); }};
    for (const auto& begin : outages) {
        Await(GameRequest::Lab::SetMyList(Publish(3, "消える譜面")));
        OpenLab();
        TapLabel("消える譜面");
        begin();
        TapLabel("削除");
        TapLabel("削除する");
        TapLabel("OK");
        // This ends the first outage. The second one is over after its single refusal.
        service.script.Restore("lab.DeleteSeq");
        // Nothing is tapped during the wait, so the chart has to leave the list without the
        // player's help.
        Wait(11);
        EXPECT_THAT(ChartsIn(kHome), IsEmpty());
    }
}

TEST_F(LabBrowseTest, AChartThatItsAuthorHasDeletedLeavesTheMyListWhenItIsTapped) {
    const auto author = AddPlayer("みどり");
    std::string id;
    As(author, [&] { id = Publish(1, "若葉のロンド"); });
    Await(GameRequest::Lab::SetMyList(id));
    OpenLab();
    // The chart is deleted after the home page has fetched its list, so its row is still there to
    // be tapped.
    As(author, [&] { Await(GameRequest::Lab::DeleteSeq(id)); });
    TapLabel("若葉のロンド");
    Dismiss("譜面データを読み込めませんでした。");
    EXPECT_THAT(ChartsIn(kHome), IsEmpty());
}

TEST_F(LabBrowseTest, ARankingThatCannotBeRenewedAfterADeletionReboots) {
    Publish(3, "消える譜面");
    OpenRanking();
    TapLabel("消える譜面");
    TapLabel("削除");
    // This refusal has no count and so lasts through any repeated request. The ranking can't be
    // brought up to date, and the message ends in a reboot.
    service.script.Refuse("lab.GetRankSeqInfo", Refusals::kBroken);
    TapLabel("削除する");
    Dismiss(Refusals::kBroken.message);
    EXPECT_TRUE(HasRebooted());
}

TEST_F(LabBrowseTest, WhatIsRefusedEndsInAMessageAndNothingMore) {
    OpenRanking();
    service.script.Refuse("lab.DownloadSeq", Refusals::kNotFound, 1);
    TapLabel(kQuotable);
    Dismiss("譜面データを読み込めませんでした。");
    service.script.Refuse("lab.GetFumenData", Refusals::kNoSuchPlayer, 1);
    TapLabel("マイページ");
    Dismiss(Refusals::kNoSuchPlayer.message);
    // The refused page hasn't opened halfway: the button that would lead out of it isn't there.
    EXPECT_FALSE(IsShown(kReturn));

    OpenTab("Search");
    // Opening the song's charts gets no answer and ends in a message. The lock must be released
    // with it, and the same song must open once answers come again.
    service.script.LeaveUnanswered("lab.GetSeqMusic");
    OpenChartsOfFirstLight();
    TapLabel("OK");
    EXPECT_TRUE(IsAtRest());
    service.script.Restore("lab.GetSeqMusic");
    TapLabel("First Light");
    EXPECT_THAT(ChartsIn(kSearch), Contains(kQuotable));
}

TEST_F(LabBrowseTest, MaintenanceEndsInOneRebootWhereverItIsMet) {
    // A command is paired with the steps that make the app send it. The player's list needs no
    // step, since opening the Lab asks for it, which is why the refusal is set before OpenLab
    // below.
    const std::pair<const char*, std::function<void()>> places[] = {
        {"lab.GetMyList", [&] {}},
        {"lab.GetRankSeqInfo", [&] { OpenTab("Ranking"); }},
        {"lab.GetFumenData", [&] { TapLabel("マイページ"); }},
        {"lab.SearchSeqInfo",
         [&] {
             OpenTab("Search");
             Search("Fumen", "Name", "");
         }},
        {"lab.SetMyList", [&] {
             OpenTab("Ranking");
             TapLabel(kQuotable);
             TapLabel("マイリストに追加");
         }}};
    for (const auto& [command, reach] : places) {
        SCOPED_TRACE(command);
        service.script.Refuse(command, Refusals::kMaintenance);
        OpenLab();
        reach();
        Dismiss(Refusals::kMaintenance.message);
        // Exactly one visit to the entry scene is allowed, so a second reboot would fail here.
        EXPECT_THAT(TakeVisits(), ElementsAre(ActivityScene::Entry));
        service.script.Restore(command);
    }
}

TEST_F(LabBrowseTest, TheLongestTextsOfAStrangerStayPlainAndInsideTheirPlaces) {
    // The title has 3 + 61 = 64 characters, and its beginning looks like markup. It must be shown
    // letter by letter, not as bold text.
    const std::string title = "<b>" + Repeated("譜", 61);
    As(AddPlayer(Repeated("W", 10)),
       [&] { Publish(3, title, Repeated("長いコメント\n", 6) + Repeated("感", 214)); });
    OpenRanking();
    Shoot("ranking-longest");
    Tap(kRanking + "/List/Viewport/Content/Chart");
    EXPECT_TRUE(Shows(title));
    Shoot("details-longest");
    TapLabel("閉じる");

    // This comment has 256 characters as well, 128 × 2, but spends half of them on line breaks to
    // be as tall as possible.
    Publish(3, "縦長", Repeated("あ\n", 128));
    // A change of period fetches the ranking anew, which brings in the chart that was published
    // after the page had opened.
    Tap(kRanking + "/Periods/Daily");
    TapLabel("縦長");
    Shoot("details-most-lines");
    TapLabel("閉じる");
}

}  // namespace

}  // namespace Zentile
