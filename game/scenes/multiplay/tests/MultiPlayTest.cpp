/*
 * Plays whole multiplayer matches through the real scene and checks what is shown, what the
 * service has stored and which scene follows. A typical test admits the player, enters the room,
 * begins the song, waits until the match is decided, skips to the controls and opens the rewards;
 * each helper starts from the screen that the one before leaves, so their order is fixed. Failures
 * are provoked by scripting the service's answers or by stopping it, and this has to happen before
 * the step that is to meet them. Two tests at the end replace the hub itself by a scripted one.
 */
#include <gmock/gmock.h>

#include "engine/content/Resources.h"
#include "engine/outside/AudioRoute.h"
#include "matching/MatchingSystem.h"
#include "matching/testing/ScriptedHub.h"
#include "net/api/Matching.h"
#include "play/testing/ChartBuilder.h"
#include "records/local/PlaySessionCache.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "scenes/multiplay/result/PlayerResultPanel.h"
#include "scenes/multiplay/room/MatchingPlayerList.h"
#include "scenes/multiplay/testing/MatchRig.h"
#include "shared/playing/PlayOptions.h"
#include "shared/playing/testing/PlayersChart.h"
#include "shared/results/match/MultiPlayBonusStatusView.h"
#include "shared/results/match/MultiScoreBoard.h"
#include "shared/results/match/PlayBonusGauge.h"
#include "shared/results/rewards/CoinboxPanel.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {
namespace {

using namespace Engine;
using MatchingPlay::MatchingMethod;
using MatchingPlay::MethodId;
using testing::ElementsAre;
using testing::SizeIs;
using Zentile::Testing::HubPartner;
using Zentile::Testing::MatchRig;
using Zentile::Testing::PlayersChart;
using Zentile::Testing::ScriptedHub;

class MultiPlay : public testing::Test, public MatchRig {
protected:
    static IPlayProgress& OnBoard(const std::string& player) { return *Find<MultiScoreBoard>()[player]; }
    static MultiPlayBonusStatusView& Bonus() { return Find<MultiPlayBonusStatusView>(); }

    void UntilMatchIsDecided() {
        // The end of the song is reached on the rig's own clock. The total comes over the network,
        // so it needs `UntilHeard`, which does not let the game's time run ahead of the real one.
        Until([] { return Session().IsOnEndPosition(); });
        UntilHeard([] { return MatchingSystem::TotalResult().has_value(); });
    }

    // Leaves the result sheet by the back key. It may also be called when the sheet is already up,
    // as the lone player's test does.
    void SkipToControls() {
        UntilShown("MatchResult/Sheet");
        Wait(1.5);
        PressBack();
        UntilShown("Screen/Controls");
        Settle();
    }

    void UntilRewardsAreOpen() {
        Until(
            [] { return IsShown("Rewards") && Find<Button>("Rewards/Window/Buttons/End").IsInteractable(); });
        Settle();
    }

    /// Expects that one message, and after it one reboot.
    void ExpectOneReboot(std::string_view message) {
        UntilHeard([&] { return Shows(message); });
        // Five seconds give a second message or an early reboot the time to happen. The same
        // message must still be up afterwards, and the connection to the hub must be gone.
        Wait(5);
        EXPECT_TRUE(Shows(message));
        EXPECT_FALSE(MatchingSystem::IsConnected());
        Shoot("interrupted");
        TapLabel("OK");
        // The list must hold exactly one visit, so a second reboot fails here as well as a missing
        // one.
        EXPECT_THAT(TakeVisits(), ElementsAre(ActivityScene::Entry));
    }
};

TEST_F(MultiPlay, FourFillARoomShareTheirScoresAndBonusesAndAreRewardedAndTheNextMatchWaitsForItself) {
    const Record<FumenSpecification> fumen = ShortOfficial();
    const Request::MultiPlayCommand command = Admit(fumen);
    PlayOptions::Current().isAuto = true;
    Enter(command);
    HubPartner& aoi = AddPartner("あおい");
    HubPartner& leaver = AddPartner("とてもながいなまえだ");
    // One partner being ready does not close the matching: a seat is still free, and neither the
    // player nor the other partner has agreed.
    Await(aoi.Hub().RequestNext(true));
    UntilHeard([&] { return Find<MatchingPlayerList>().IsPrepared(aoi.PlayerId()); });
    Wait(0.5);
    Shoot("random-room");
    // The third partner takes the fourth seat, and the matching finishes without a tap by the
    // player.
    HubPartner& ren = AddPartner("れん");
    UntilHeard([] { return IsShown("Finish"); });
    EXPECT_TRUE(Find<MatchingPlayerList>().IsPrepared(aoi.PlayerId()));
    EXPECT_TRUE(Shows("マッチング完了！"));
    Wait(0.5);
    Shoot("full-room");
    for (HubPartner& partner : partners) Await(partner.Hub().RequestStart());
    Until([] { return !IsShown("Room"); });
    UntilHeard([] { return IsShown("Screen/CountIn"); });
    Wait(0.6);
    Shoot("count-in");
    Until([] { return Session().IsPlaying(); });

    Await(aoi.Hub().SendCombo(31));
    Await(aoi.Hub().SendScore(300'000));
    Await(leaver.Hub().SendScore(200'000));
    // The hub's count runs ahead of the display. After 0.3 s the gauge still stands full at 1.0
    // with no bonus counted; half a second later it is back at 0.25 and the bonus is counted.
    UntilHeard([] { return MatchingSystem::BonusCount() == 1; });
    Wait(0.3);
    EXPECT_EQ(std::pair(Find<PlayBonusGauge>().Progress(), Bonus().AcquisitionCount()), std::pair(1.0f, 0));
    Shoot("bonus");
    Wait(0.5);
    EXPECT_EQ(std::pair(Find<PlayBonusGauge>().Progress(), Bonus().AcquisitionCount()), std::pair(0.25f, 1));
    EXPECT_EQ(std::pair(OnBoard(aoi.PlayerId()).Score(), OnBoard(aoi.PlayerId()).Combo()),
              std::pair(300'000, 31));

    // This partner goes during the song, after their score has been counted towards the bonus.
    leaver.Disconnect();
    Until([] { return Session().CurrentPosition() > 4400; });
    EXPECT_TRUE(IsShown("Screen/Match/Live/Board/1/Own") && !IsShown("Screen/Match/Live/Board/2/Own"));
    Shoot("play");
    // So far the partners' values were checked on the player's board. This is the other direction:
    // a partner must hear of the player's score and combo.
    UntilHeard(
        [&] { return aoi.HasHeard("OnChangeScore プレーヤー") && aoi.HasHeard("OnChangeCombo プレーヤー"); });
    Until([] { return Session().IsOnEndPosition(); });
    Wait(1);
    Shoot("waiting");
    // The song is over for the player, but the match is not decided until the remaining partners
    // have finished too.
    Await(aoi.Finish(700'000, 80'000, 90));
    Await(ren.Finish(350'000));
    UntilMatchIsDecided();
    // Taken as a copy, to be compared with the screen and the stored coins further on.
    const MatchingPlay::MultiPlayResult result = *MatchingSystem::TotalResult();
    // The displayed score is watched, not the final one: more than 730'000 means that part of the
    // 80'000 has been added to the 700'000.
    Until([&] { return OnBoard(aoi.PlayerId()).DisplayedScore() > 730'000; });
    Shoot("bonus-clip");

    // Once the match is decided, nothing interrupts it.
    App().Play(Hand().Send(LifeEvent::FocusLost).Send(LifeEvent::FocusGained));
    UntilShown("MatchResult/Sheet");
    EXPECT_EQ(TextAt("Screen/Match/Live/Bonus/Total"), std::to_string(result.TotalScore()));
    EXPECT_EQ(Bonus().AcquisitionCount(), result.FixedBonusCount);
    Wait(1.5);
    Shoot("match-cleared");
    const auto rows = FindAll<PlayerResultPanel>();
    // Asserted, not merely expected, because the rows are indexed right after.
    ASSERT_THAT(rows, SizeIs(4));
    EXPECT_TRUE(rows[0]->IsTopScoreMarkVisible() && rows[1]->IsTopComboMarkVisible());
    // The score in the row is the sum of both parts that the partner sent: 700'000 + 80'000 =
    // 780'000.
    EXPECT_EQ(std::pair(rows[1]->Name(), rows[1]->Score()), std::pair(std::string("あおい"), 780'000));
    EXPECT_TRUE(IsShown("MatchResult/Sheet/Window/Players/1/Own") &&
                !IsShown("MatchResult/Sheet/Window/Players/2/Own"));
    Tap("MatchResult/Clear/Skip");
    UntilShown("Screen/Controls");
    Settle();
    Shoot("controls");
    EXPECT_FALSE(Shows("もう一度"));
    PressBack();
    EXPECT_FALSE(Shows("マルチプレー中です"));
    const int coins = StoredPlayer().items[4];
    // A lower bound of 100 coins and 8 for each fixed bonus; three bonuses, for instance, ask for
    // at least 124. The coins are already stored before the rewards are opened.
    EXPECT_GE(coins, 100 + result.FixedBonusCount * 8);
    TapLabel("次へ");
    UntilRewardsAreOpen();
    EXPECT_TRUE(Shows("協力ボーナス"));
    EXPECT_FALSE(Shows("ボーナスには届きませんでした"));
    Shoot("rewards");
    Tap("Rewards/Window/Buttons/End");
    EXPECT_EQ(Arrival<Request::AlbumSelectCommand>().Fumen, fumen);
    EXPECT_EQ(PlayResultRecords::Get(fumen)->Session, command.Session);
    EXPECT_FALSE(MatchingSystem::IsConnected());

    // This destroys the partners, so `aoi`, `leaver` and `ren` must not be used from here on.
    partners.clear();
    Enter(Admit(fumen));
    // The second match must not take over the finish of the first: after five seconds in the room
    // the matching is still open, and it closes when `BeginSong` taps for the player.
    Wait(5);
    EXPECT_FALSE(IsShown("Finish"));
    BeginSong();
}

TEST_F(MultiPlay, WhoLeavesTheRoomBeforeTheStartIsNotOnTheScoreBoard) {
    Enter(Admit(ShortOfficial()));
    AddPartner("あおい");
    AddPartner("れん");
    // Removes the partner who was added first. The next line waits until the room holds two
    // members, the player and the one who stayed; starting earlier could still count the one who
    // left.
    partners.pop_front();
    UntilHeard([] { return MatchingSystem::Room().Members.size() == 2; });
    BeginSong();
    EXPECT_TRUE(Shows("れん"));
    EXPECT_FALSE(Shows("あおい"));
}

TEST_F(MultiPlay, ALonePlayerWhoTouchesNothingFailsTheMatchAndMayRetryAloneInUnlimited) {
    const Record<FumenSpecification> fumen = ShortOfficial();
    PassThrough(Request::HomePlusCommand{});
    Resize();
    // The room is created for friends instead of joined at random, hence `AdmitTo` with a room of
    // its own. With no partners in the list, `BeginSong` has no requests to send on anyone's
    // behalf.
    Enter(AdmitTo(Await(GameRequest::Matching::CreateFriendRoom(kSong, fumen->Identifier)).Contents.value(),
                  fumen, MusicPlayCategory::Unlimited));
    EXPECT_TRUE(Shows("フレンドの参加"));
    Shoot("friend-room-tall");
    App().Play(Hand().Back().Wait(0.5));
    Shoot("invalid-operation");
    App().Play(Hand().Back().Wait(0.5));
    BeginSong();
    Wait(1);
    Shoot("play-tall");
    UntilMatchIsDecided();
    UntilShown("MatchResult/Sheet");
    Wait(1.5);
    EXPECT_TRUE(IsShown("MatchResult/Sheet/Window/Missed"));
    Shoot("match-failed");
    SkipToControls();
    Shoot("controls-unlimited");
    TapLabel("もう一度");
    // The retry leads to a play for one, and it keeps the category of the match.
    EXPECT_EQ(Arrival<Request::PlayCommand>().PlayCategory, MusicPlayCategory::Unlimited);
}

TEST_F(MultiPlay, AResultThatIsAnsweredWithoutDataIsSentAgain) {
    Enter(Admit(ShortOfficial()));
    BeginSong();
    service.script.Answer("stage.ResultMulti", "null", 2);
    UntilMatchIsDecided();
    SkipToControls();
    // Two answers are `null` and the third is the service's own, which makes three requests.
    EXPECT_THAT(service.script.Sent("stage.ResultMulti"), SizeIs(3));
    EXPECT_TRUE(Shows("動画でコイン2倍")) << "the offer is asked for once the result is taken";
    TapLabel("次へ");
    UntilRewardsAreOpen();
    EXPECT_TRUE(Shows("ボーナスには届きませんでした"));
    Shoot("rewards-without-bonus");
}

TEST_F(MultiPlay, AFinishedSongIsKeptUntilTheServiceHasItsResult) {
    const Request::MultiPlayCommand command = Admit(ShortOfficial());
    Enter(command);
    BeginSong();
    // Set before the match is decided, so that the result meets no answer from its first sending
    // on.
    service.script.LeaveUnanswered("stage.ResultMulti");
    UntilMatchIsDecided();
    Wait(1);
    // The stored session is what the play can be resumed from, so it has to outlive the unanswered
    // request. Once the service answers again, the entry must be gone.
    EXPECT_TRUE(PlaySessionCache::Contains(command.Session));
    service.script.Restore("stage.ResultMulti");
    SkipToControls();
    EXPECT_FALSE(PlaySessionCache::Contains(command.Session));
}

TEST_F(MultiPlay, AResultThatIsRefusedIsSentEachSecondUntilThePlayerWaitsForIt) {
    Enter(Admit(ShortOfficial()));
    BeginSong();
    service.script.Refuse("stage.ResultMulti", Server::Refusals::kMalformed);
    UntilMatchIsDecided();
    Wait(10.5);
    // With one sending each second, 10.5 seconds give about ten; the range of 9 to 11 leaves room
    // for where the first one falls.
    EXPECT_THAT(service.script.Sent("stage.ResultMulti"),
                SizeIs(testing::AllOf(testing::Ge(9), testing::Le(11))));
    UntilShown("Screen/Controls");
    Wait(1);
    App().Tap("Screen/Controls/Window/Steps/Next");
    // From the tap on, refusals are shown to the player. The loop runs for `refusals` from 1 to 9,
    // so nine messages are dismissed before the screen gives up with its final text and goes home.
    for (int refusals = 1; refusals < 10; ++refusals) {
        Until([] { return Shows(Server::Refusals::kMalformed.message); });
        TapLabel("OK");
    }
    EXPECT_TRUE(Shows("結果を登録できませんでした"));
    TapLabel("OK");
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
}

TEST_F(MultiPlay, AResultThatIsRefusedUntilTheServiceKnowsOfTheMatchsEndBringsItsRewards) {
    Enter(Admit(ShortOfficial()));
    BeginSong();
    // Four refusals stay below the number at which the screen gives up in the test above, so the
    // rewards still open.
    service.script.Refuse("stage.ResultMulti", Server::Refusals::kMalformed, 4);
    UntilMatchIsDecided();
    SkipToControls();
    TapLabel("次へ");
    UntilRewardsAreOpen();
}

TEST_F(MultiPlay, AFullRoomOfPerfectPlaysEarnsTenCubesAndTheTwentiethPlayAsksForAReview) {
    service.Change([&](Server::World& world) {
        // Gives the stored player 19 plays before the match, so that this one is the twentieth.
        std::ranges::find(world.players, PlayerId(), &Server::Player::id)->plays.resize(19);
    });
    PlayOptions::Current().isAuto = true;
    Enter(Admit(Official(ChartBuilder(900).Run(180, 8, 75).Build())));
    for (const char* name : {"あおい", "れん", "そら"}) AddPartner(name);
    BeginSong();
    // Each partner ends on 900'000 + 100'000 = 1'000'000 points, while the player's own play runs
    // by itself.
    for (HubPartner& partner : partners) Await(partner.Finish(900'000, 100'000));
    UntilMatchIsDecided();
    SkipToControls();
    TapLabel("次へ");
    UntilRewardsAreOpen();
    EXPECT_THAT(ObjectAt("Rewards/Window/Body/Bonus").GetAllInTree<CoinboxPanel>(), SizeIs(testing::Ge(10)));
    Shoot("rewards-most");
    TapLabel("OK");
    Shoot("review");
    PressBack();
    EXPECT_TRUE(StoredPlayer().wasAskedForReview);
    EXPECT_EQ(CurrentScene(), ActivityScene::AlbumMusicSelect);
}

TEST_F(MultiPlay, OnAPlayersChartTheVoteTheFavouriteAndTheAdvertBonusReachTheService) {
    const Record<FumenSpecification> fumen =
        PlayersChart(*this, kSong, ChartBuilder(900).Run(180, 8, 75).Build());
    // Read before the match, because the last check compares the coins against this amount.
    const int coins = StoredPlayer().items[4];
    Enter(Admit(fumen));
    // The session player belongs to the scene, so this can't come before `Enter`.
    Session().SetAuto(true);
    BeginSong();
    UntilMatchIsDecided();
    SkipToControls();
    Shoot("controls-players-chart");

    TapLabel("いいね");
    TapLabel("レベル投票");
    Tap("LevelVote/Window/Body/Level");
    TapLabel("Lv 3");
    Shoot("vote");
    TapLabel("投票する");
    TapLabel("OK");
    // Kept in a variable of its own because `stored` is an iterator into it.
    const Server::World world = service.State();
    const auto stored = std::ranges::find(world.lab, fumen->Identifier, &Server::LabChart::id);
    EXPECT_TRUE(stored->likes.contains(PlayerId()));
    EXPECT_THAT(service.script.Sent("lab.EvalLevelSeq"), SizeIs(1));

    Tap("Screen/Controls/Window/Requests/Advert/Button");
    Shoot("advert-question");
    App().Tap("Offer/Window/Buttons/Start");
    UntilShown("Overlays/Message");
    Settle();
    TapLabel("OK");
    EXPECT_THAT(service.script.Sent("video.GetChanceTimeBonus"), SizeIs(1));

    TapLabel("シェア");
    Until([] {
        return std::filesystem::exists(Application::Current().PersistentFolder() / "Sharing/share.png");
    });

    TapLabel("次へ");
    UntilRewardsAreOpen();
    Shoot("rewards-doubled");
    int won = 0;
    for (const Ref<CoinboxPanel>& box : FindAll<CoinboxPanel>()) won += box->Count();
    // The boxes show the plain amounts and the heading shows the doubled sum: boxes of 2 and 3
    // coins make `won` 5 and the heading 10, and the stored coins must have grown by the same 10.
    EXPECT_EQ(TextAt("Rewards/Window/Body/Coins/Heading/Sum"), std::to_string(2 * won));
    EXPECT_EQ(StoredPlayer().items[4], coins + 2 * won);
}

TEST_F(MultiPlay, AVoteWhileTheResultCannotBeSentDoesNotLockTheScreen) {
    const Record<FumenSpecification> fumen =
        PlayersChart(*this, kSong, ChartBuilder(900).Run(180, 8, 75).Build());
    Enter(Admit(fumen));
    BeginSong();
    service.script.LeaveUnanswered("stage.ResultMulti");
    UntilMatchIsDecided();
    UntilShown("MatchResult/Sheet");
    Wait(1.5);
    // These are the steps of `SkipToControls` written out, without the `Settle` at its end, while
    // the result is still being sent again and again.
    App().Play(Hand().Back());
    UntilShown("Screen/Controls");
    Wait(1);
    // Waiting for one more sending puts the tap on the vote right after a request has gone out
    // that will get no answer. No error may cover the screen in the five seconds that follow.
    const auto sent = service.script.Sent("stage.ResultMulti").size();
    Until([&] { return service.script.Sent("stage.ResultMulti").size() > sent; });
    App().Tap("Screen/Controls/Window/Requests/Vote");
    Wait(5);
    EXPECT_FALSE(IsShown("Overlays/Error"));
    service.script.Restore("stage.ResultMulti");
    Wait(5);
    TapLabel("閉じる");
}

TEST_F(MultiPlay, AStallInAnyPhaseStoresThePlayShowsOneMessageAndRebootsOnce) {
    const Record<FumenSpecification> fumen = ShortOfficial();
    // Focus is lost and regained without a wait between, so the interruption itself takes no
    // playing time.
    const auto hide = [&] { App().Play(Hand().Send(LifeEvent::FocusLost).Send(LifeEvent::FocusGained)); };

    Request::MultiPlayCommand command = Admit(fumen);
    Enter(command);
    hide();
    Wait(25);
    ExpectOneReboot("プレーが中断された");
    EXPECT_TRUE(PlaySessionCache::Contains(command.Session));

    command = Admit(fumen);
    Enter(command);
    BeginSong();
    Wait(3);
    AudioRoute::Current().ReportInterruption();
    ExpectOneReboot(TextOf(Resources::Get<SimpleMessage>("Play/Messages/Interruption.asset")));
    // The position is in milliseconds: three seconds of song before the interruption give 3000,
    // within 100.
    EXPECT_NEAR(PlaySessionCache::Get(command.Session).PlaybackPosition, 3000, 100);
}

TEST_F(MultiPlay, AServiceThatDiesInTheRoomTheSongOrTheWaitForTheResultEndsTheMatchOnce) {
    const Record<FumenSpecification> fumen = ShortOfficial();
    // A song that has ended is resumed at its result.
    for (const auto [phase, storedPosition] : {std::pair{0, 0}, {1, 500}, {2, 6000}}) {
        SCOPED_TRACE(phase);
        const Request::MultiPlayCommand command = Admit(fumen);
        Enter(command);
        AddPartner("あおい");
        if (phase >= 1) BeginSong();
        if (phase == 2) Until([] { return Session().IsOnEndPosition(); });
        Wait(0.5);
        service.Stop();
        ExpectOneReboot("プレーが中断された");
        EXPECT_TRUE(PlaySessionCache::Contains(command.Session));
        EXPECT_NEAR(PlaySessionCache::Get(command.Session).PlaybackPosition, storedPosition, 100);
        // Each round needs a clean start: the partners of the stopped service are dropped, it is
        // started again, and the errors that were expected are taken.
        partners.clear();
        service.Restart();
        TakeErrors();
    }
}

TEST_F(MultiPlay, AServiceThatDiesWhileTheSceneLoadsIsToldOfOnce) {
    const Request::MultiPlayCommand command = Admit(ShortOfficial());
    // The scene is still loading when the service stops, which is why `Enter`, with its wait for
    // the room, can't be used.
    BeginToOpen(command);
    service.Stop();
    UntilHeard([] { return IsShown("Overlays/Error"); });
    // The text is kept so that `ExpectOneReboot` can tell whether the first message is still the
    // one shown, not replaced by another.
    const std::string first = Find<Text>("Overlays/Error/Window/Body/Text").GetText();
    Settle();
    ExpectOneReboot(first);
    TakeErrors();
}

TEST_F(MultiPlay, ACommandWithoutASessionRebootsAndGivesItsSeatUp) {
    Request::MultiPlayCommand command = Admit(ShortOfficial());
    // `Admit` has already connected to the hub and reserved the seat. Clearing the session
    // afterwards gives a command that can't be played but still holds a seat, so the closed
    // connection is part of what is tested.
    command.Session = {};
    Open(command);
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
    EXPECT_FALSE(MatchingSystem::IsConnected());
}

// The hub is declared before the rig because the rig's service settings call into it during
// construction, and members are destroyed in reverse order, so the hub also outlives the rig. As a
// base class, the rig would be constructed before the hub.
class MultiPlayOnScriptedHub : public testing::Test {
protected:
    ScriptedHub hub;
    MatchRig rig{{.service = [this](Server::ServiceSettings& settings) { hub.Introduce(settings); }}};
};

TEST_F(MultiPlayOnScriptedHub, AnOpenAnswerBeginsAnotherCountdownAndOneOfNoKindEndsTheMatching) {
    rig.Enter(rig.Admit(rig.ShortOfficial()));
    // The first request is sent without a tap. The second, further down, comes from the button,
    // which shows that the new countdown can be answered again.
    rig.Until([&] { return hub.Count(MethodId::RequestNext) == 1; });
    MatchingPlay::MatchingCondition condition = hub.Condition();
    condition.Timeout = std::chrono::seconds(77);
    hub.Broadcast(MethodId::OnCloseMatching, MatchingMethod::Random, hub.Room(), condition);
    // Either number will do, since a second may have passed by the time the countdown is drawn.
    rig.UntilHeard([&] { return rig.Shows("77") || rig.Shows("76"); });

    rig.Wait(0.5);
    rig.App().Tap("Room/Floor/Counter/Countdown/Next");
    rig.Until([&] { return hub.Count(MethodId::RequestNext) == 2; });
    // The same broadcast as before, but with no method in its condition: this ends the matching
    // instead of beginning another countdown.
    condition.Method = MatchingMethod::None;
    hub.Broadcast(MethodId::OnCloseMatching, MatchingMethod::Random, hub.Room(), condition);
    rig.UntilHeard([&] { return rig.IsShown("Finish"); });
    EXPECT_TRUE(rig.Shows("相手が見つからず、ひとりで遊びます"));
    rig.Wait(0.5);
    rig.Shoot("nobody-found");
}

TEST_F(MultiPlayOnScriptedHub, ARefusalOfTheHubShowsTheTextOfItsCode) {
    // Set before the scene opens, since it joins the room while opening.
    hub.Refuse(MethodId::Join, MatchingPlay::ErrorCode::FailedJoinRoom, "started");
    rig.Open(rig.Admit(rig.ShortOfficial()));
    EXPECT_TRUE(rig.Shows("ルームに入れませんでした"));
    rig.Shoot("hub-error");
    rig.TapLabel("OK");
    EXPECT_THAT(rig.TakeVisits(), ElementsAre(ActivityScene::Entry));
    EXPECT_FALSE(MatchingSystem::IsConnected());
    rig.TakeErrors();
}

}  // namespace
}  // namespace Zentile
