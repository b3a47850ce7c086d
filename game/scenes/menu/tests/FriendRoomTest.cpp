/*
 * Joins a friend's room from the friend page, against a service and a matching hub that run under
 * the test's control. The host's partner opens the room before the page does; the player then
 * picks a chart in the chooser and confirms. A confirmation passes through a stamina check, the
 * request for a seat, the reservation at the hub and the start of the stage. The tests fail, delay
 * or abandon single steps of that chain and check that the menu is free again, that the host is
 * not kept waiting and that stamina is taken once at most.
 */
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "matching/MatchingSystem.h"
#include "matching/testing/HubPartner.h"
#include "matching/testing/ScriptedHub.h"
#include "net/api/Lab.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/menu/match/FumenList.h"
#include "scenes/menu/testing/MenuRig.h"
#include "server/Search.h"
#include "shared/stamina/RecoveryStaminaItemPanel.h"
#include "startup/testing/Outage.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

constexpr int kSong = 2;
const std::string kDetails = "Chooser/Window/Body/Details/";
constexpr const char* kRecommend = "lab.GetRecommendSeqRanking";

/// A friend waits in a room, and the friend page is open.
class FriendRoomTest : public testing::Test {
protected:
    // The host is already a friend by now, as a member initialiser adds him; this second friend
    // has no room. The lab is emptied so that the rows in the chooser come from the test's own
    // uploads, and the room exists before the page first reads the list.
    FriendRoomTest() {
        rig.AddFriend("れん");
        rig.service.Change([](Server::World& world) { world.lab.clear(); });
        rig.Await(partner.CreateFriendRoom(kSong));
        rig.OpenPage(MenuType::Friend);
    }

    static Record<FumenSpecification> Official(PlayDifficulty difficulty) {
        return FumenRecords::GetOfficialFumen(kSong, difficulty);
    }
    FumenList& Chooser() { return rig.Find<FumenList>("Chooser"); }
    void NextDifficulty() { rig.Tap("Chooser/Window/Body/Song/Difficulty"); }
    ScrollableSelectableList& Charts() {
        return rig.Find<ScrollableSelectableList>("Chooser/Window/Body/Well/Charts");
    }
    void TapRow(int row) { rig.Tap(*Charts().Items().at(row).item); }

    void ChooseFirstChart() {
        rig.TapLabel("参加");
        TapRow(0);
    }

    // Stops the join at its first request and goes back while that request is open. The wait until
    // the menu is busy makes sure the request has begun before the key is pressed. The command
    // stays unanswered afterwards, so a test that needs the answer must restore it.
    void GoBackDuringASlowStaminaCheck() {
        ChooseFirstChart();
        rig.service.script.LeaveUnanswered("user.CheckStamina");
        Hand().Tap(rig.Labelled("参加する"));
        rig.Until([&] { return !IsFree(rig); });
        Hand().Back();
        rig.Wait(1);
    }

    void PublishBasicChart(std::string title) {
        const auto notes = rig.Await(FumenDataRecords::Load(Official(PlayDifficulty::Basic)));
        const GameRequest::Lab::Upload upload{.music = kSong, .level = 2, .title = std::move(title)};
        // Uploaded in the host's session, which is why the chooser names the host as the author of
        // the chart.
        rig.As(host, [&] { rig.Await(GameRequest::Lab::UploadSeq(upload, *notes, nullptr)); });
    }

    void RecordPlay(const Record<FumenSpecification>& chart) {
        const auto notes = rig.Await(FumenDataRecords::Load(chart));
        std::vector<JudgedPlayPoint> points;
        for (const PlayPoint& point : PlayPointsOf(*notes)) {
            // The size before the insertion is the index of the point, so points 0, 9, 18 and so
            // on are late goods and the others late perfects. That is enough for a good to show up
            // in the graph's ranks.
            const Judgement judgement = points.size() % 9 == 0 ? Judgement::LateGood : Judgement::LatePerfect;
            points.push_back({point.Note.Identifier, point.Note.Lane, point.Point, 0, {judgement}});
        }
        // The two amounts add up to the score the chooser has to show: 854,321 + 100,000 =
        // 954,321.
        const PlayResult result(854'321, 100'000, ScoreRank::SS, true, 90, true);
        PlayResultRecords::Register(MakeRecord<PlayStageRecord>(
            {SerializableGuid::New(), chart->Identifier, kSong, result, {}, points}));
    }

    // The order of these members matters: the host is added through the rig, and the partner needs
    // the rig's service as well as the host's id and session.
    MenuRig rig;
    const OtherPlayer host = rig.AddFriend("あおい");
    HubPartner partner{rig.service, host.id, host.session};
};

TEST_F(FriendRoomTest, AChartIsChosenAndTheRoomJoined) {
    PublishBasicChart("はじめての人のための、やさしい木もれ日の散歩道");
    RecordPlay(Official(PlayDifficulty::Advance));
    EXPECT_TRUE(rig.Shows(MusicRecords::Get(kSong)->Name));
    // Texts are compared whole, so the longer label of the confirm button would not count. One
    // match means that the friend without a room has no join button.
    EXPECT_THAT(rig.Texts(), testing::Contains("参加").Times(1));
    rig.Shoot("friends");

    rig.TapLabel("参加");
    EXPECT_EQ(Chooser().Selected(), Official(PlayDifficulty::Basic));
    EXPECT_EQ(rig.TextAt(kDetails + "Stamina"), "5");
    rig.Shoot("chooser");
    TapRow(1);
    EXPECT_EQ(Chooser().Selected()->AuthorName, "あおい");
    NextDifficulty();
    EXPECT_EQ(rig.Find<NumberSpriteInteger>(kDetails + "Score").Value(), 954'321);
    EXPECT_THAT(rig.Find<SequenceGraphView>(kDetails + "Graph").Ranks().Ranks,
                testing::Contains(MusicGraphRank::Good));
    rig.Shoot("chooser-played");
    NextDifficulty();
    NextDifficulty();
    // Three steps since Basic have come round to Basic again, and the row chosen there is still
    // the chosen one.
    EXPECT_EQ(Chooser().Selected()->AuthorName, "あおい");

    rig.PressBack();
    rig.TapLabel("参加");
    EXPECT_EQ(Chooser().Selected(), Official(PlayDifficulty::Basic));
    EXPECT_TRUE(rig.Shows("はじめての人"));
    // The chooser was opened twice, but the recommended charts were requested the first time
    // alone.
    EXPECT_EQ(rig.TimesSent(kRecommend), 1u);

    NextDifficulty();
    rig.TapLabel("参加する");
    const auto arrival = rig.Arrival<Request::MultiPlayCommand>();
    EXPECT_EQ(arrival.Fumen, Official(PlayDifficulty::Advance));
    EXPECT_EQ(arrival.Room->Identifier, partner.RoomId());
    EXPECT_EQ(arrival.Session.ToString(), rig.StoredPlayer().openPlay.id);
    EXPECT_EQ(rig.service.CountHubEvents("Reserve"), 2);
}

TEST_F(FriendRoomTest, ABookmarkedChartIsListedOnceAndTheChosenOneIsInView) {
    constexpr int kBookmarks = 4;
    for (int number = 1; number <= kBookmarks; ++number) PublishBasicChart(fmt::format("散歩道 {}", number));
    // The capture copies the lab's charts before the change runs, so the callback has to touch
    // nothing but the player.
    rig.ChangePlayer([lab = rig.service.State().lab](Server::Player& player) {
        for (const Server::LabChart& chart : lab) player.myList[chart.id] = 1;
    });
    rig.TapLabel("参加");
    rig.Shoot("chooser-bookmarks");
    // The uploads are both recommended and bookmarked. Listed once each they make 4 + 1 = 5 rows
    // with the official chart, where a double listing would give 9.
    EXPECT_EQ(Charts().Count(), kBookmarks + 1);
    // The bookmarks stand above the official chart, which puts it in the last row.
    TapRow(kBookmarks);
    EXPECT_EQ(Chooser().Selected(), Official(PlayDifficulty::Basic));
    for (int difficulty = 0; difficulty < 3; ++difficulty) NextDifficulty();
    TapRow(kBookmarks);
}

TEST_F(FriendRoomTest, ARowThatAnotherSongsShorterListLacksGivesWayToTheFirst) {
    PublishBasicChart("散歩道");
    rig.TapLabel("参加");
    TapRow(1);
    NextDifficulty();
    Chooser().SetTargetMusic(MusicRecords::Get(1));
    Chooser().SetCandidates({FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic)});
    // With the step above these make three, which leads back to Basic. Row 1 was chosen there, but
    // the new song has row 0 alone, so the selection falls back to that.
    NextDifficulty();
    NextDifficulty();
    EXPECT_EQ(Chooser().Selected(), FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic));
}

TEST_F(FriendRoomTest, AnEmptyDifficultyLeavesNothingToConfirm) {
    ChooseFirstChart();
    // The Advance chart belongs to song 1 while the chooser is set to song 2, so it must not fill
    // the gap at that difficulty.
    Chooser().SetCandidates(
        {Official(PlayDifficulty::Basic), FumenRecords::GetOfficialFumen(1, PlayDifficulty::Advance)});
    EXPECT_FALSE(rig.Shows("この難易度の譜面はありません"));
    NextDifficulty();
    EXPECT_TRUE(rig.Shows("この難易度の譜面はありません"));
    EXPECT_FALSE(rig.Find<ButtonStateSwitch>("Chooser/Window/Buttons/Join").State());
    EXPECT_EQ(rig.TextAt(kDetails + "Stamina"), "0");
    EXPECT_EQ(rig.Find<SequenceGraphView>(kDetails + "Graph").Graph(), nullptr);
    rig.TapLabel("参加する");
    EXPECT_EQ(rig.TimesSent("user.CheckStamina"), 0u);
    rig.Resize();
    rig.Shoot("chooser-empty");
}

TEST_F(FriendRoomTest, TheLateJacketOfAnEarlierSongIsDropped) {
    const auto& jacket = rig.Find<DefaultImage>("Chooser/Window/Body/Song/Jacket");
    rig.TapLabel("参加");
    const auto shown = jacket.GetSprite();
    // There is no wait between the two changes, so the jacket of song 1 may arrive when the
    // chooser has already returned to the first song. It must not replace the sprite noted above.
    Chooser().SetTargetMusic(MusicRecords::Get(1));
    Chooser().SetTargetMusic(MusicRecords::Get(kSong));
    rig.Settle();
    EXPECT_EQ(jacket.GetSprite(), shown);
}

TEST_F(FriendRoomTest, ShortOfStaminaThePlayerRecoversAndConfirmsAgain) {
    const auto now = rig.service.clock.UtcNow().UnixSeconds();
    rig.ChangePlayer([&](Server::Player& player) { player.stamina = {0, now}; });
    ChooseFirstChart();
    rig.TapLabel("参加する");
    rig.Shoot("join-stamina");
    rig.PressBack();
    EXPECT_TRUE(IsFree(rig));

    rig.TapLabel("参加する");
    rig.TapLabel("使う");
    rig.Shoot("join-recovered");
    rig.TapLabel("OK");
    // Recovering stamina does not carry the join on by itself; the player has to confirm once
    // more.
    EXPECT_EQ(rig.TimesSent("matching.JoinFriendRoom"), 0u);
    rig.TapLabel("参加する");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::MultiPlay);
}

TEST_F(FriendRoomTest, TheAlertLeadsToTheShopAndBackToTheChosenChart) {
    const auto now = rig.service.clock.UtcNow().UnixSeconds();
    rig.ChangePlayer([&](Server::Player& player) { player.stamina = {0, now}; });
    ChooseFirstChart();
    rig.TapLabel("参加する");
    rig.Tap(*rig.Find<RecoveryStaminaItemPanel>().GetObject().Find("Shop"));
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Purchase);

    rig.Await(SystemContext::Back());
    rig.Settle();
    EXPECT_TRUE(IsFree(rig));
    rig.TapLabel("参加する");
    // The second check comes from a confirmation without a new choice of chart, so the choice has
    // survived the visit to the shop.
    EXPECT_EQ(rig.TimesSent("user.CheckStamina"), 2u);
}

TEST_F(FriendRoomTest, ARoomThatHasStartedIsRefused) {
    ChooseFirstChart();
    rig.Await(partner.GetReady());
    rig.TapLabel("参加する");
    EXPECT_TRUE(rig.Shows("このルームには参加できません。"));
    rig.Shoot("join-refused");
    rig.TapLabel("OK");
    rig.TapLabel("閉じる");
    rig.TapLabel("更新");
    EXPECT_THAT(rig.Texts(), testing::Not(testing::Contains("参加")));
}

TEST_F(FriendRoomTest, ARoomWithAnUnknownSongOffersNoButton) {
    // Without this the absence of the button at the end would prove nothing about the unknown
    // song.
    ASSERT_THAT(rig.Texts(), testing::Contains("参加"));
    rig.service.Change(
        [&](Server::World& world) { Server::FindById(world.players, host.id)->seat.song = 999; });
    rig.TapLabel("更新");
    EXPECT_TRUE(rig.Shows("あおい"));
    EXPECT_THAT(rig.Texts(), testing::Not(testing::Contains("参加")));
}

TEST_F(FriendRoomTest, EveryFailedStepLeavesThePlayerInTheChooser) {
    // Losing the recommendations must not close the way to the official chart, which is chosen in
    // the next line.
    rig.service.script.Refuse(kRecommend, Server::Refusals::kMaintenance);
    ChooseFirstChart();
    // A failed assertion in here leaves the lambda and not the test, so the command is printed to
    // tell the rounds apart.
    const auto expectFailure = [&](const char* command) {
        rig.TapLabel("参加する");
        ASSERT_TRUE(rig.IsShown("Overlays/Error")) << command;
        EXPECT_FALSE(MatchingSystem::HasOpenCall()) << "the host would wait for the guest";
        rig.TapLabel("OK");
        EXPECT_TRUE(IsFree(rig)) << command;
    };
    // Listed in the order the join sends them. Each is restored before the next round, or the join
    // would stop there and not reach the command under test.
    for (const char* command : {"user.CheckStamina", "matching.JoinFriendRoom", "stage.StartMultiStage"}) {
        rig.service.script.Refuse(command);
        expectFailure(command);
        rig.service.script.Answer(command, "null");
        expectFailure(command);
        rig.service.script.Restore(command);
    }

    rig.service.SetFault(Server::Fault::Maintenance);
    rig.TapLabel("参加する");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

TEST_F(FriendRoomTest, AJoinWhoseReplyIsLostNeedsItsStaminaOnce) {
    // The chart costs 5, so this pays for exactly one join. The first attempt takes it although
    // the reply is lost, and the retry has to succeed with 0 left.
    rig.ChangePlayer([](Server::Player& player) { player.stamina.points = 5; });
    ChooseFirstChart();
    rig.service.script.LoseReply("stage.StartMultiStage");
    rig.TapLabel("参加する");
    EXPECT_EQ(PlayerProperty::Stamina(), 0);
    rig.TapLabel("OK");
    rig.service.script.Restore("stage.StartMultiStage");
    rig.TapLabel("参加する");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::MultiPlay);
}

TEST_F(FriendRoomTest, AHubThatFailsCostsNoStaminaAndTheJoinCanBeTriedAgain) {
    ChooseFirstChart();
    const auto expectFailure = [&](const std::string& hubAddress, std::string_view message) {
        const nlohmann::json seat{{"container_address", hubAddress}, {"elb_url", ""}, {"room_id", ""}};
        // The last argument limits the scripted seat to one use, which lets the final join of this
        // test go through without a restore.
        rig.service.script.Answer("matching.JoinFriendRoom", seat.dump(), 1);
        rig.TapLabel("参加する");
        EXPECT_TRUE(rig.Shows(message)) << message;
        EXPECT_FALSE(MatchingSystem::IsConnected()) << message;
        rig.TapLabel("OK");
        EXPECT_TRUE(IsFree(rig)) << message;
    };
    expectFailure("localhost:1", "connection error");

    ScriptedHub hub;
    hub.Refuse(MatchingPlay::MethodId::Reserve, MatchingPlay::ErrorCode::FailedReserveRoom, "満員です。");
    expectFailure(hub.Address(), "満員です。");
    // For a refused reservation the hub's own message is shown, but for an unavailable hub the
    // player gets the game's wording and not the raw text.
    hub.Refuse(MatchingPlay::MethodId::Reserve, MatchingPlay::ErrorCode::Unavailable, "Socket closed");
    expectFailure(hub.Address(), "マッチングサーバーとの接続が切れました。");
    EXPECT_EQ(rig.TimesSent("stage.StartMultiStage"), 0u);

    rig.TapLabel("参加する");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::MultiPlay);
}

TEST_F(FriendRoomTest, APlayerWhoClosesTheChooserDuringTheStaminaCheckTakesNoSeat) {
    ChooseFirstChart();
    Hand().Tap(rig.Labelled("参加する"));
    // The key must fall between the tap and the answer. The check itself is sent, and the request
    // for a seat that would follow it is not.
    rig.Until([&] { return !IsFree(rig); });
    rig.PressBack();
    EXPECT_EQ(rig.TimesSent("user.CheckStamina"), 1u);
    EXPECT_EQ(rig.TimesSent("matching.JoinFriendRoom"), 0u);
    EXPECT_TRUE(IsFree(rig));
}

TEST_F(FriendRoomTest, AChooserThatIsOpenedAgainDuringASlowStaminaCheckBringsNoJoinBack) {
    GoBackDuringASlowStaminaCheck();
    Hand().Tap(rig.Labelled("参加"));
    rig.Wait(1);
    EXPECT_TRUE(Chooser().IsVisible());
    // The answer to the abandoned check arrives while the chooser is open again. It belongs to the
    // earlier confirmation and must not start a join in the new one.
    rig.service.script.Restore("user.CheckStamina");
    rig.Settle();
    EXPECT_TRUE(IsFree(rig) && Chooser().IsVisible());
    EXPECT_EQ(rig.TimesSent("matching.JoinFriendRoom"), 0u);
}

TEST_F(FriendRoomTest, AFriendWhoIsTappedDuringASlowStaminaCheckCanBeTappedAgain) {
    GoBackDuringASlowStaminaCheck();
    // This first tap falls into the time when the old check is still open. Whatever becomes of it,
    // a later tap has to open the friend's panel.
    Hand().Tap(rig.Labelled("れん"));
    rig.Settle();
    rig.TapLabel("OK");
    rig.TapLabel("れん");
    EXPECT_TRUE(rig.Shows("フレンド解除"));
}

TEST_F(FriendRoomTest, APlayerWhoLeavesDuringTheStaminaCheckTakesNoSeat) {
    ChooseFirstChart();
    Hand().Tap(rig.Labelled("参加する"));
    rig.Until([&] { return !IsFree(rig); });
    // Leaves the scene directly and not through the chooser's own way back, so the join has to end
    // along with its scene.
    rig.Await(SystemContext::Back());
    rig.Settle();
    EXPECT_EQ(rig.TimesSent("user.CheckStamina"), 1u);
    EXPECT_EQ(rig.TimesSent("matching.JoinFriendRoom"), 0u);
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

}  // namespace

}  // namespace Zentile::Testing
