/*
 * Drives the album scene by its button labels against a scripted service, and checks each way from
 * the play-mode popup into a play, a skip, a room, the shop or the exchange. A test prepares the
 * stored player or the script, taps through a list of labels, and then compares the commands sent,
 * the scene reached and what the service has stored. Failures are scripted per command, so a test
 * can separate a refusal, a request that never arrives and a reply that is lost after the service
 * has acted. Several tests continue in the scene that the previous step left behind, which makes
 * the order of their cases matter.
 */
#include <gmock/gmock.h>

#include "assets/AssetLoader.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "matching/MatchingSystem.h"
#include "net/api/Lab.h"
#include "net/api/Stage.h"
#include "net/transport/HttpTransport.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "scenes/select/album/testing/AlbumRig.h"
#include "scenes/select/model/MusicSelector.h"
#include "scenes/select/start/PlayEntry.h"
#include "scenes/select/testing/LabCharts.h"
#include "startup/testing/Outage.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using Engine::Testing::ScriptedAdvertNetwork;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

constexpr const char* kClaim = "video.GetChanceTimeBonus";
constexpr int kSkipTicket = 10;
// The player sees this same text for a missing reply, for a success without data and for a
// gateway's refusal.
constexpr const char* kNoAnswer = "通信に失敗しました。";
// Its text is expected on the screen word for word, which tells a refusal by the service from
// kNoAnswer.
constexpr Server::Refusal kRefusal{Server::Refusals::kDataError, "いまはご利用いただけません。"};

using Taps = std::vector<std::string_view>;
const Taps kAlone{"ひとりで", "スタート"};
const Taps kSkip{"ひとりで", "スキップ"};
const Taps kRandom{"みんなで", "だれかと遊ぶ"};
const Taps kFriends{"みんなで", "ルームをつくる"};
// The first two taps close what OpenPlayModes has opened. Where the list of level bands is already
// open, tests use only the last label.
const Taps kByLevel{"閉じる", "閉じる", "マッチング", "Lv.1 - 2"};

/// A network whose gateway turns every request away.
class ClosedGateway final : public Net::HttpTransport {
    // Completes the transfer before returning it, with a status and no body. The client therefore
    // gets an answer, but none that comes from the game's own service.
    HttpTransfer Start(HttpRequest) override {
        const auto state = std::make_shared<HttpTransfer::State>();
        state->response.status = 403;
        state->done = true;
        return HttpTransfer(state, [] {});
    }
};

/// The ways into a play, as the album scene offers them.
class PlayEntryTest : public testing::Test, protected AlbumRig {
protected:
    void TapAll(const Taps& labels) {
        for (const std::string_view label : labels) TapLabel(label);
    }

    void ExhaustStamina() {
        ChangePlayer([](Server::Player& player) { player.stamina.points = 0; });
    }

    /// Accepts the offer, and closes the network's advert with or without its reward.
    void Watch(ScriptedAdvertNetwork& network, bool toItsEnd) {
        // The reward has to come before Close, because closing without it counts as an advert that
        // was not watched to its end.
        TapLabel("動画を見る");
        network.FinishLoading();
        Settle();
        if (toItsEnd) network.Reward({"coins", 1});
        network.Close();
    }

    // Lets the message appear and settle before reading it. A wrong text is reported without
    // ending the test, and the button is tapped all the same.
    void Dismiss(std::string_view message, std::string_view button = "OK") {
        Wait(0.5);
        Settle();
        EXPECT_TRUE(Shows(message)) << Description();
        TapLabel(button);
    }

    void ExpectToStayFree() {
        EXPECT_EQ(CurrentScene(), ActivityScene::AlbumMusicSelect);
        EXPECT_TRUE(IsFree(*this));
    }
};

// Runs the three kinds of match to the end and checks that the play handed to the scene is the one
// that the service has stored as open.
TEST_F(PlayEntryTest, AMatchAsksForTheRoomTakesASeatAndThenStarts) {
    const std::pair<Taps, std::vector<std::string>> cases[] = {
        {kRandom, {"user.CheckStamina", "matching.JoinRandomRoom", "stage.StartMultiStage"}},
        {kFriends, {"user.CheckStamina", "matching.CreateFriendRoom", "stage.StartMultiStage"}},
        {kByLevel,
         {"user.CheckRandomMatchingStamina", "matching.JoinMusicRandomRoom", "stage.StartRandomMultiStage"}},
    };
    int seats = 0;
    for (const auto& [taps, commands] : cases) {
        OpenPlayModes(kFirstLight);
        TapAll(taps);
        const auto match = Arrival<Request::MultiPlayCommand>();
        EXPECT_THAT(TakeCommands(), ElementsAreArray(commands));
        // The hub's count runs on through all cases, so the expected number grows with them: 1, 2
        // and then 3. A second seat taken within one case would show here.
        EXPECT_EQ(service.CountHubEvents("Reserve"), ++seats);
        EXPECT_EQ(match.Fumen->Identifier, StoredPlayer().openPlay.chart.id);
        EXPECT_EQ(match.Session.Value(), StoredPlayer().openPlay.id);
        EXPECT_TRUE(match.Room && MatchingSystem::IsConnected());
    }
}

// Play is made a real scene here, so that its missing bundle makes the load fail after the service
// has already granted the start.
TEST_F(PlayEntryTest, APlayWhoseSceneCannotBeLoadedLeadsToTheTitle) {
    MakeReal(ActivityScene::Play);
    Baskel::AssetLoader::Remove({"scene_game", Baskel::BundlePathCategory::BundleName});
    OpenPlayModes(kFirstLight);
    TapAll(kAlone);
    EXPECT_TRUE(HasRebooted());
}

// Joining a friend's room only leads to the menu's friend page, so neither the popup nor the
// matching list may send a command on the way.
TEST_F(PlayEntryTest, BothWaysToAFriendsRoomAskTheServerNothing) {
    OpenPlayModes(kFirstLight);
    TapLabel("みんなで");
    Shoot("mode-together");
    TapLabel("ルームに入る");
    EXPECT_EQ(Arrival<Request::MenuCommand>().Mode, MenuType::Friend);
    EXPECT_THAT(TakeCommands(), IsEmpty());

    Enter();
    TapAll({"閉じる", "マッチング"});
    Shoot("matching-open");
    PressBack();
    EXPECT_FALSE(Find<MatchingSelectView>().IsOpened());
    // Closes the list once by its button, after the back key above, and opens it again to show
    // that neither way of closing leaves it unusable.
    TapAll({"マッチング", "閉じる", "マッチング", "ルームに入る"});
    EXPECT_EQ(Arrival<Request::MenuCommand>().Mode, MenuType::Friend);
}

// Each command on the way to a play fails twice, first with a refusal and then with a success
// whose data is null. The second must not be taken for a granted start.
TEST_F(PlayEntryTest, ARefusalOrASuccessWithoutDataShowsAMessageAndStartsNothing) {
    const std::pair<Taps, std::string_view> cases[] = {
        {kAlone, "user.CheckStamina"},
        {kAlone, "stage.StartStage"},
        {kRandom, "matching.JoinRandomRoom"},
        {kFriends, "stage.StartMultiStage"},
        {kSkip, "stage.UseSkipTicket"},
        {{kByLevel.back()}, "matching.JoinMusicRandomRoom"},
        {{kByLevel.back()}, "stage.StartRandomMultiStage"},
    };
    // Opened once for all cases, so every failure has to leave the scene in a state from which the
    // next case can tap on.
    OpenPlayModes(kFirstLight);
    for (const auto& [taps, command] : cases) {
        SCOPED_TRACE(command);
        // The cases by level come last because this closes the popup for good. The second of them
        // finds the list of bands still open and taps only the band.
        if (command == "matching.JoinMusicRandomRoom") TapAll({"閉じる", "閉じる", "マッチング"});
        // Limited to one request, so that the same command works normally again when a later case
        // passes through it.
        service.script.Refuse(command, kRefusal, 1);
        TapAll(taps);
        EXPECT_FALSE(MatchingSystem::HasOpenCall()) << "others would wait for the player";
        Dismiss("いまはご利用いただけません。");
        service.script.Answer(command, "null", 1);
        TapAll(taps);
        Dismiss(kNoAnswer);
        ExpectToStayFree();
    }
}

TEST_F(PlayEntryTest, AHubThatIsAbsentOrRefusesCostsNothing) {
    OpenPlayModes(kFirstLight);
    // Replaces only the address and the room in the reply. The doubled braces are literal ones for
    // fmt, and the single pair takes the address.
    const auto answerRoomAt = [&](std::string_view address) {
        service.script.Answer("matching.JoinRandomRoom",
                              fmt::format(R"({{"container_address": "{}", "room_id": "none"}})", address));
        TapAll(kRandom);
    };
    // Nothing is expected to listen at this port, so the connection itself fails.
    answerRoomAt("localhost:1");
    Dismiss("connection error");
    ExpectToStayFree();

    // The hub is real this time, but it has no room called \"none\", so the refusal comes after
    // the connection was made. That connection has to be closed again.
    answerRoomAt(service.HubAddress());
    Shoot("error");
    Dismiss("ルーム");
    ExpectToStayFree();
    EXPECT_FALSE(MatchingSystem::IsConnected());
    // The full 50 points are left, because the start that would charge them is sent only after a
    // seat was taken.
    EXPECT_EQ(StoredPlayer().stamina.points, 50);
}

// The service picks the chart in a match by level, so it may name one that has no record on the
// device. The attempt has to end before the hub is contacted.
TEST_F(PlayEntryTest, AnAssignedChartThatTheDeviceLacksConnectsNothing) {
    service.script.Answer("matching.JoinMusicRandomRoom", R"({"music_id": 1, "fumen_id": "unknown"})");
    OpenPlayModes(kFirstLight);
    TapAll(kByLevel);
    Dismiss("譜面のデータがありません");
    ExpectToStayFree();
}

// Two failures of the same command with different ends: without an answer the player may try again
// in the scene, while maintenance leads back to the title.
TEST_F(PlayEntryTest, NoAnswerLeavesThePlayerInTheSceneAndMaintenanceReboots) {
    OpenPlayModes(kFirstLight);
    service.script.LeaveUnanswered("stage.StartStage");
    TapAll(kAlone);
    Dismiss(kNoAnswer);
    ExpectToStayFree();

    service.script.Refuse("stage.StartStage", Server::Refusals::kMaintenance);
    TapAll(kAlone);
    Dismiss("ただいまメンテナンス中です。");
    EXPECT_TRUE(HasRebooted());
}

TEST_F(PlayEntryTest, AStartWhoseReplyIsLostCostsStaminaOnce) {
    OpenPlayModes(kFirstLight);
    const int before = StoredPlayer().stamina.points;
    // The service carries out the command and only its reply is dropped, unlike with
    // LeaveUnanswered. The stamina is therefore gone although the player sees an error.
    service.script.LoseReply("stage.StartStage");
    TapAll(kAlone);
    Dismiss(kNoAnswer);
    const int after = StoredPlayer().stamina.points;
    EXPECT_LT(after, before);
    // The device has to learn of the charge in spite of the lost reply, or it would go on showing
    // the old points.
    EXPECT_EQ(PlayerProperty::Stamina(), after);

    service.script.Restore("stage.StartStage");
    TapAll(kAlone);
    EXPECT_EQ(CurrentScene(), ActivityScene::Play);
    EXPECT_EQ(StoredPlayer().stamina.points, after);
}

// The last column is the second attempt, which may use another mode than the first. The play
// already paid for has to carry over from alone to a match and back.
TEST_F(PlayEntryTest, AStartWhoseReplyIsLostNeedsNoMoreStaminaThanThePlay) {
    const std::tuple<Taps, std::string_view, Taps> cases[] = {
        {kAlone, "stage.StartStage", kAlone},
        {kAlone, "stage.StartStage", kRandom},
        {kRandom, "stage.StartMultiStage", kRandom},
        {kFriends, "stage.StartMultiStage", kAlone},
        {kByLevel, "stage.StartRandomMultiStage", {kByLevel.back()}},
    };
    for (const auto& [taps, start, nextTaps] : cases) {
        SCOPED_TRACE(taps.back());
        // Five points are exactly the price of one play. Clearing the open play keeps the one paid
        // for in the previous case from making this one free.
        ChangePlayer([](Server::Player& player) {
            player.openPlay = {};
            player.stamina.points = 5;
        });
        OpenPlayModes(kFirstLight);
        service.script.LoseReply(start);
        TapAll(taps);
        Dismiss(kNoAnswer);
        EXPECT_EQ(StoredPlayer().stamina.points, 0);
        EXPECT_EQ(PlayerProperty::Stamina(), 0);

        service.script.Restore(start);
        // With 0 points left, a check that ignored the open play would report a shortage here and
        // keep the player in the album.
        TapAll(nextTaps);
        EXPECT_NE(CurrentScene(), ActivityScene::AlbumMusicSelect);
        EXPECT_EQ(StoredPlayer().stamina.points, 0);
    }
}

TEST_F(PlayEntryTest, AnAdvertRestoresStaminaOnceAndOnlyWhenWatchedToItsEnd) {
    auto& network = ScriptedAdvertNetwork::Provide();
    ExhaustStamina();
    OpenPlayModes(kFirstLight);
    TapAll(kAlone);
    EXPECT_TRUE(Shows("スタミナが 5 足りません。"));
    Shoot("stamina-alert");
    TapLabel("動画を見て回復");
    Shoot("stamina-offer");
    Watch(network, false);
    Dismiss("最後まで再生されなかった");
    // An advert closed early must not even ask for the bonus.
    EXPECT_THAT(service.script.Sent(kClaim), IsEmpty());
    Until([] { return Find<PreviewClipPlayer>().IsPlaying(); });

    // Two refusals make the retry popup appear twice. The first claim and the first repeat fail,
    // and the second repeat brings the 15 points.
    service.script.Refuse(kClaim, kRefusal, 2);
    TapAll({"ひとりで", "スタート", "動画を見て回復"});
    Watch(network, true);
    Dismiss("ボーナスを受け取れませんでした", "もう一度");
    Shoot("claim-retry");
    TapLabel("もう一度");
    Dismiss("スタミナが 15 回復しました。");
    ExpectToStayFree();
    EXPECT_EQ(PlayerProperty::Stamina(), 15);
    // RecoverByAdvert hides the offer once the advert is earned, so the alert cannot offer a
    // second one.
    EXPECT_FALSE(Find<StaminaAlertPopup>().IsVisibleAdvertise());
}

TEST_F(PlayEntryTest, AnAdvertsBonusWhoseReplyIsLostIsGivenOnce) {
    auto& network = ScriptedAdvertNetwork::Provide();
    // Loses the reply to a claim that the service has already granted. The line is restored before
    // the retry is tapped, so the repeat is the first claim to get an answer.
    const auto claimAgain = [&] {
        service.script.LoseReply(kClaim);
        Watch(network, true);
        Wait(3);
        service.script.Restore(kClaim);
        Dismiss("ボーナスを受け取れませんでした", "もう一度");
    };
    ExhaustStamina();
    OpenPlayModes(kFirstLight);
    TapAll({"ひとりで", "スタート", "動画を見て回復"});
    claimAgain();
    Dismiss("スタミナが 15 回復しました。");
    EXPECT_EQ(PlayerProperty::Stamina(), 15);

    OpenPlayModes(kPocketComet);
    TapLabel("動画を見てプレー");
    claimAgain();
    Dismiss("この譜面を1回プレーできます。");
    EXPECT_EQ(Arrival<Request::PlayCommand>().Session.Value(), StoredPlayer().openPlay.id);
    // Each of the two bonuses is counted once although each was claimed more than once. A repeat
    // taken for a new claim would give a 2.
    EXPECT_EQ(StoredPlayer().advertBonuses.counts, (std::map<int, int>{{1, 1}, {3, 1}}));
}

// Of 8 points the first play takes 5 and leaves 3, so the next one lacks 2. A cancel that gave the
// stamina back would let the second play start.
TEST_F(PlayEntryTest, APlayThatWasLeftHasCostItsStamina) {
    ChangePlayer([](Server::Player& player) { player.stamina.points = 8; });
    OpenPlayModes(kFirstLight);
    TapAll(kAlone);
    ASSERT_EQ(CurrentScene(), ActivityScene::Play);
    Await(GameRequest::Stage::Cancel(Arrival<Request::PlayCommand>().Session));
    OpenPlayModes(kFirstLight);
    TapAll(kAlone);
    EXPECT_TRUE(Shows("スタミナが 2 足りません。"));
    PressBack();
    ExpectToStayFree();
}

TEST_F(PlayEntryTest, TheAlertsShopButtonLeadsThereAndBackToTheSameChart) {
    ExhaustStamina();
    OpenPlayModes(kKazaguruma);
    TapAll(kAlone);
    Tap(*Find<RecoveryStaminaItemPanel>().GetObject().Find("Shop"));
    EXPECT_EQ(Arrival<Request::PurchaseCommand>().Mode, PurchaseMode::Purchase);
    // The scene has to stay cached under the shop, since going back relies on it to show the same
    // chart.
    EXPECT_TRUE(SystemContext::CheckLastCached(ActivityScene::AlbumMusicSelect));

    Await(SystemContext::Back());
    Settle();
    ExpectToStayFree();
    Until([] { return Find<PreviewClipPlayer>().IsPlaying(); });
    TapAll(kAlone);
    // The second panel is an item that restores stamina directly. As with the advert, the play is
    // not resumed by itself and has to be started again.
    Tap(*FindAll<RecoveryStaminaItemPanel>().at(1)->GetObject().Find("Use"));
    Dismiss("スタミナが 20 回復しました。");
    ExpectToStayFree();
    TapAll(kAlone);
    EXPECT_EQ(Arrival<Request::PlayCommand>().Fumen, ChartOf(kKazaguruma));
}

TEST_F(PlayEntryTest, ALockedChartIsPlayedForFreeAfterTheMovie) {
    OpenPlayModes(kPocketComet);
    Shoot("mode-advertise");
    // Declining the offer leaves the stamina check as the only command sent. TakeCommands then
    // empties the list for the full run below.
    TapAll({"動画を見てプレー", "やめる"});
    EXPECT_THAT(TakeCommands(), ElementsAre("user.CheckStamina"));
    ExpectToStayFree();

    TapLabel("動画を見てプレー");
    Shoot("bonus-offer");
    TapLabel("動画を見る");
    Wait(6);
    Shoot("movie");
    TapLabel("スキップ");
    Dismiss("この譜面を1回プレーできます。");
    EXPECT_EQ(Arrival<Request::PlayCommand>().Session.Value(), StoredPlayer().openPlay.id);
    // No start command appears, because the reply to the claim itself brings the session of the
    // open play. The 50 points stay untouched for the same reason.
    EXPECT_THAT(TakeCommands(), ElementsAre("user.CheckStamina", "video.GetAdList", kClaim));
    EXPECT_EQ(StoredPlayer().stamina.points, 50);
}

TEST_F(PlayEntryTest, WithoutAdvertsALockedChartLeadsToTheLottery) {
    // Refused before the scene opens, so the popup offers the lottery from the start in place of
    // the advert.
    service.script.Refuse("video.CheckVideoTerm");
    OpenPlayModes(kPocketComet);
    Shoot("mode-promoted");
    TapLabel("ジュークボックスへ");
    const auto lottery = Arrival<Request::JukeboxCommand>().Contents.value();
    EXPECT_EQ(std::get<Request::JukeboxCommand::Fumen>(lottery).Content, ChartOf(kPocketComet));
}

TEST_F(PlayEntryTest, ATicketGivesRewardsWithoutAPlayAndThenTheExchangeIsOffered) {
    SceneTutorialRecords::Read(SceneTutorial::PlayResult);
    OpenPlayModes(kFirstLight);
    TapAll(kSkip);
    // The profile is fetched after the ticket is used, which brings the device's count of tickets
    // up to date.
    EXPECT_THAT(TakeCommands(),
                ElementsAre("user.CheckStamina", "stage.UseSkipTicket", "user.GetSelfProfile"));
    // A back press while the rewards are arriving must not close the popup underneath.
    PressBack();
    EXPECT_TRUE(Find<PlayModeOptionPopup>().IsVisible());
    Wait(8);
    Shoot("skip-reward");
    PressBack();
    Until([&] { return IsFree(*this); });
    Settle();
    EXPECT_EQ(Find<PlayModeOptionPopup>().SkipTicketCount(), 0);

    // The only ticket is gone, so SkipPlay stops at the count and offers the exchange without
    // asking about stamina.
    TapAll(kSkip);
    Shoot("skip-exchange");
    TapLabel("いいえ");
    ExpectToStayFree();
    TapAll({"ひとりで", "スキップ", "はい"});
    EXPECT_EQ(Arrival<Request::PurchaseCommand>().Mode, PurchaseMode::Exchange);
}

TEST_F(PlayEntryTest, ASkipWhoseReplyIsLostUsesOneTicketAndIsRewardedWhenTriedAgain) {
    SceneTutorialRecords::Read(SceneTutorial::PlayResult);
    // The cases leave a ticket and stamina to spare, then no ticket, and then no stamina. In the
    // last two a repeat that went through the usual questions again would be stopped.
    for (const auto [tickets, stamina] : {std::pair{2, 50}, {1, 50}, {2, 5}}) {
        ChangePlayer([&](Server::Player& player) {
            player.items[kSkipTicket] = tickets;
            player.stamina.points = stamina;
        });
        OpenPlayModes(kFirstLight);
        service.script.LoseReply("stage.UseSkipTicket");
        TapAll(kSkip);
        // UseTicket repeats the command at once when it sees the ticket gone, but that reply is
        // lost too, so the message still appears.
        Dismiss(kNoAnswer);
        const Server::Player paid = StoredPlayer();
        EXPECT_EQ(PlayerProperty::Count(kSkipTicket), tickets - 1);

        service.script.Restore("stage.UseSkipTicket");
        TapAll(kSkip);
        EXPECT_TRUE(IsShown("Overlays/Rewards"));
        // Compared with the player as stored after the first attempt, so the repeat has to give
        // the rewards without taking or adding anything.
        EXPECT_EQ(StoredPlayer().items, paid.items);
        EXPECT_EQ(StoredPlayer().stamina, paid.stamina);
    }
}

TEST_F(PlayEntryTest, ASkipWhoseReplyIsLostIsRewardedAtOnceWhenTheLineIsBack) {
    OpenPlayModes(kFirstLight);
    TapLabel("ひとりで");
    service.script.LoseReply("stage.UseSkipTicket");
    // Counted before the tap, since the next profile request marks the moment between the lost
    // reply and the automatic repeat.
    const std::size_t refreshes = service.script.Sent("user.GetSelfProfile").size();
    App().Tap("Overlays/Alone/Window/Body/Skip");
    Until([&] { return service.script.Sent("user.GetSelfProfile").size() > refreshes; });
    // The refreshed profile shows one ticket less, which makes UseTicket send the command again.
    // With the line back by then, the rewards come from the same tap.
    service.script.Restore("stage.UseSkipTicket");
    Settle();
    EXPECT_TRUE(IsShown("Overlays/Rewards"));
    EXPECT_FALSE(StoredPlayer().items.contains(kSkipTicket));
}

TEST_F(PlayEntryTest, ASkipThatNeverArrivedIsAskedAboutAgainWhenItsTicketWentElsewhere) {
    OpenPlayModes(kFirstLight);
    service.script.LeaveUnanswered("stage.UseSkipTicket");
    TapAll(kSkip);
    Dismiss(kNoAnswer);
    service.script.Restore("stage.UseSkipTicket");
    // The command never arrived, so the ticket was still there to be spent elsewhere. The repeat
    // is now refused, and SkipPlay runs again from its questions, finds no ticket and offers the
    // exchange.
    ChangePlayer([](Server::Player& player) { player.items.erase(kSkipTicket); });
    TapAll(kSkip);
    EXPECT_TRUE(Shows("スキップチケットがありません。"));
}

TEST_F(PlayEntryTest, ARepeatedSkipThatAGatewayTurnsAwayShowsTheError) {
    OpenPlayModes(kFirstLight);
    service.script.LeaveUnanswered("stage.UseSkipTicket");
    TapAll(kSkip);
    Dismiss(kNoAnswer);
    // A gateway's refusal leaves the command unanswered. UseTicket must show the error here, since
    // starting SkipPlay over on it would repeat the same request without end.
    Services::Provide<Net::HttpTransport>(std::make_shared<ClosedGateway>());
    TapAll(kSkip);
    Dismiss(kNoAnswer);
    ExpectToStayFree();
}

TEST_F(PlayEntryTest, AChartThatItsAuthorHasDeletedGivesWayToTheOfficialOneInBothModes) {
    SceneTutorialRecords::Read(SceneTutorial::PlusMode);
    const OtherPlayer author = AddPlayer("作者");
    const auto publish = [&] {
        const auto chart = UploadLabChart(*this, author, kFirstLight, PlayDifficulty::Basic, "消える譜面");
        Bookmark(*this, chart);
        return chart;
    };
    const auto startDeleted = [&](const Record<FumenSpecification>& chart, const Taps& taps) {
        // Deleted only after the scene has taken up the chart, so the device still offers it and
        // learns of the deletion from the reply to the taps.
        As(author, [&] { Await(GameRequest::Lab::DeleteSeq(chart->Identifier)); });
        TapAll(taps);
        Dismiss("データが見つかりません。");
        EXPECT_FALSE(Find<PlayModeOptionPopup>().IsVisible());
        EXPECT_FALSE(FumenRecords::Get(chart->Identifier));
        // The chart has to go from the screen as well as from the records, or the player could
        // choose it again.
        EXPECT_FALSE(Shows(chart->Title));
    };
    Record<FumenSpecification> chart = publish();
    Enter({.Fumen = chart});
    TapLabel("この曲で遊ぶ");
    startDeleted(chart, kAlone);
    EXPECT_EQ(Model().Fumen(), ChartOf(kFirstLight));

    chart = publish();
    PassThrough(Request::HomePlusCommand{});
    Open(Request::MusicSelectCommand{.Fumen = chart});
    Tap("Canvas/Actions/Play");
    startDeleted(chart, {"ひとりで"});
    EXPECT_EQ(Find<MusicSelector>().CurrentFumen(), ChartOf(kFirstLight));
}

TEST_F(PlayEntryTest, WhileAPlayOfThePlusModeIsAskedForNothingElseCanBeChosen) {
    SceneTutorialRecords::Read(SceneTutorial::PlusMode);
    PassThrough(Request::HomePlusCommand{});
    Open(Request::MusicSelectCommand{});
    Tap("Canvas/Actions/Play");
    service.script.LeaveUnanswered("stage.StartStage");
    // The start is left without an answer, so the back press below falls into the time of waiting.
    // The popup has to stay until the error is shown.
    App().Tap("Overlays/PlayMode/Window/Body/Ways/Play/Alone");
    Wait(0.5);
    Play(Hand().Back());
    EXPECT_TRUE(Find<PlayModeOptionPopup>().IsVisible());
    Dismiss(kNoAnswer);
}

TEST_F(PlayEntryTest, WithoutSkippingOnePressPlaysAndAnUnknownModeChangesNoButton) {
    OpenPlayModes(kFirstLight);
    auto& popup = Find<PlayModeOptionPopup>();
    popup.SetSkippable(false);
    popup.SetMode(PlayModeOptionPopup::ActiveMode::SinglePlayable);
    // A value outside the enum must leave the buttons of SinglePlayable as they are, so the choice
    // of a match stays hidden.
    popup.SetMode(static_cast<PlayModeOptionPopup::ActiveMode>(7));
    Settle();
    EXPECT_FALSE(Shows("みんなで"));
    Shoot("mode-single");
    TapLabel("ひとりで");
    EXPECT_EQ(CurrentScene(), ActivityScene::Play);
}

TEST_F(PlayEntryTest, EachBandTakesTheFirstMethodOfItsNumberAndOneWithoutIsMute) {
    Enter();
    const auto method = [](int id, const char* title) {
        return MakeRecord<RandomMatchingMethod>({id, title, 5});
    };
    // Two methods share the number 2 and the first one wins. No band shows number 5, and the band
    // tapped below has no method, so it must send nothing.
    Find<MatchingSelectView>().SetMatchingMethods(
        {method(2, "first"), method(2, "second"), method(5, "fifth")});
    TapLabel("マッチング");
    EXPECT_TRUE(Shows("first"));
    EXPECT_FALSE(Shows("second") || Shows("fifth"));
    // Drops what entering the scene has sent, so that the check below sees only the tap on the
    // band.
    TakeCommands();
    TapLabel("Lv.1 - 2");
    EXPECT_THAT(TakeCommands(), IsEmpty());
}

}  // namespace

}  // namespace Zentile::Testing
