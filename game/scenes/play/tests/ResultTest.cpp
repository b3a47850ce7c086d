/*
 * Plays short charts to the end and checks what follows: sending the result, the result screen,
 * the rewards and the ways out. The tests steer the scripted service, which can refuse, lose or
 * withhold replies or stop altogether, and compare the screen with what that service has stored.
 * Most of them go through the same path of admitting, touching the notes, waiting for the controls
 * and tapping onwards. Requests are counted from a point that the test chooses, so earlier traffic
 * has to be taken away first.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "engine/base/Files.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/platform/Png.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/testing/Picture.h"
#include "net/NetworkService.h"
#include "play/views/SequenceGraphView.h"
#include "records/local/PlaySessionCache.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "scenes/play/testing/PlayRig.h"
#include "shared/playing/PlayOptions.h"
#include "shared/playing/testing/PlayersChart.h"
#include "shared/results/rewards/CoinboxPanel.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class Results : public testing::Test, public Zentile::Testing::PlayRig {
protected:
    // The tutorial of the result screen is dealt with before each test, so that it does not stand
    // in the way of the taps.
    Results() { SceneTutorialRecords::Read(SceneTutorial::PlayResult); }

    static int Coins() { return PlayerProperty::Count(ItemAbility::Coin); }

    // Adds up the coins of all the boxes on the screen, which gives 0 if there are none. Tests
    // compare the sum with the change in the player's balance.
    static int CoinsShown() {
        int coins = 0;
        for (const auto& box : FindAll<CoinboxPanel>()) coins += box->Count();
        return coins;
    }

    // Keeps the names of commands such as "stage.Result" and drops every request that has a slash
    // in it. What it takes is gone for the next call.
    std::vector<std::string> TakeCommands() {
        std::vector<std::string> requests = service.TakeRequests();
        std::erase_if(requests, [](const std::string& request) { return request.find('/') != request.npos; });
        return requests;
    }

    Record<FumenSpecification> UploadChart() {
        return Zentile::Testing::PlayersChart(*this, 1, ShortChart());
    }

    void GoOnToTheOpenRewards() {
        TapLabel("次へ");
        // The window counts as open once the focus rests on it. The half second after that lets it
        // come to rest before a test taps or takes a picture.
        Until([] { return Find<FocusHierarchyContext>().Focused() == ObjectAt("Rewards"); });
        Wait(0.5);
    }

    void GoOnPastTheRewards() {
        GoOnToTheOpenRewards();
        TapLabel("OK");
    }

    // Stops as soon as the song is over and does not wait for the result to be accepted, so that
    // tests can watch the submission fail.
    void PlayToTheEnd() {
        TouchNotes();
        Until([] { return Session().IsOnEndPosition(); });
    }

    void WatchAdvert(ScriptedAdvertNetwork& network, bool toTheEnd) {
        service.script.Answer("video.GetAdList", R"({"ad_identifier": "unit", "ad_url": ""})");
        // The loads are counted before the tap, because a second advert in the same test must wait
        // for its own load and not be satisfied by the first.
        const std::size_t loads = network.loads.size();
        TapLabel("動画でコイン2倍");
        App().Tap("Offer/Window/Buttons/Start");
        Until([&] { return network.loads.size() > loads; });
        network.FinishLoading();
        Wait(0.2);
        // The reward comes before the closing. Without it the advert counts as broken off.
        if (toTheEnd) network.Reward({});
        network.Close();
        Settle();
    }
};

TEST_F(Results, TheFanfareIsALittleLouderThanTheSongBeforeIt) {
    // Sums the squares of the samples over three seconds. The sum grows with the length of the
    // recording, so both measurements have to last equally long.
    const auto energy = [this] {
        ManualSink& device = Services::Get<ManualSink>();
        device.Record();
        Wait(3);
        const std::vector<float> heard = device.TakeRecording();
        return std::inner_product(heard.begin(), heard.end(), heard.begin(), 0.0);
    };
    PlayOptions::Current().isAuto = true;
    Begin(Admit(FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic)));
    PlayTo(40'000, 0.25);
    const double song = energy();
    PlayTo(Session().Sequence()->Duration().MillisecondTime(), 0.25);
    const double fanfare = energy();
    EXPECT_GT(fanfare, song);
    // Twice the energy is about 3 dB, so the fanfare may be louder by no more than that.
    EXPECT_LT(fanfare, 2 * song);
}

TEST_F(Results, AFirstPlayIsSentOnceRewardedAndRemembered) {
    const auto fumen = Official();
    const int coins = Coins();
    const int stamina = PlayerProperty::Stamina();
    // Drops the requests made so far, so that the list checked at the end begins with this play.
    service.TakeRequests();
    Begin(Admit(fumen));
    // Every note is hit 60 ms late, which keeps the full combo.
    TouchNotes([](const INote&) { return true; }, 60);
    UntilControls();
    Shoot("result-official");
    const int score = Session().PlayResult().Score();
    EXPECT_TRUE(Session().PlayResult().IsFullCombo);
    // There is no earlier result to subtract, so the gain is the whole score.
    EXPECT_EQ(TextAt("Screen/NewRecord/Pill/Gain"), std::to_string(score));
    EXPECT_TRUE(IsShown("Screen/Missions"));
    EXPECT_FALSE(Shows("もう一度") || Shows("いいね") || Shows("レベル投票"));
    // Going back must not leave the result screen, as the next step still finds its button there.
    PressBack();

    GoOnToTheOpenRewards();
    Shoot("rewards");
    EXPECT_EQ(Coins(), coins + CoinsShown());
    EXPECT_LT(PlayerProperty::Stamina(), stamina);
    EXPECT_EQ(PlayerProperty::Stamina(), StoredPlayer().stamina.points);
    EXPECT_EQ(TextAt("Rewards/Window/Body/Growth/Growing/Current"),
              std::to_string(StoredPlayer().experience));
    TapLabel("OK");
    EXPECT_EQ(Arrival<Request::AlbumSelectCommand>().Fumen, fumen);
    // The exact list shows that the result is sent once and that the profile is fetched after it.
    EXPECT_THAT(TakeCommands(), ElementsAre("stage.StartStage", "music.GetOfficialFumenData", "stage.Result",
                                            "video.CheckVideoTerm", "user.GetSelfProfile"));
    // The score and the 8 judgements must survive a restart, so they cannot live in memory alone.
    Restart();
    EXPECT_EQ(PlayResultRecords::Get(fumen)->Result.Score(), score);
    EXPECT_EQ(PlayResultRecords::Get(fumen)->Judgements.size(), 8);
}

TEST_F(Results, APlayWhoseRewardsCameWithoutItsDateIsFetchedWithIt) {
    // The reply is valid but empty, so it carries no date for the play.
    service.script.Answer("stage.Result", "{}");
    Begin(Admit(Official()));
    TouchNotes();
    UntilControls();
    // Clearing the list here means that the fetch must come after the controls have appeared.
    service.TakeRequests();
    GoOnToTheOpenRewards();
    EXPECT_THAT(service.TakeRequests(), Contains("user.GetRecitalIdList"));
}

TEST_F(Results, AnUnlimitedPlayHasARetryAndNoRewardsAndOnlyABetterScoreIsARecord) {
    PassThrough(Request::HomePlusCommand{});
    Begin(Admit(Official(), MusicPlayCategory::Unlimited));
    // Notes are hit if their identifier is below the first number. With 0 nothing is scored and
    // there is no record, 7 beats that, and a second 7 only equals it.
    for (const auto [hits, isRecord] : {std::pair{0, false}, {7, true}, {7, false}}) {
        TouchNotes([hits](const INote& note) { return note.Identifier < hits; });
        UntilControls();
        Shoot(isRecord ? "result-unlimited" : "result-no-record");
        EXPECT_EQ(Shows("NEW RECORD"), isRecord) << hits;
        EXPECT_FALSE(Shows("動画"));

        // A retry gets a session of its own, and the change of its id shows that the new play has
        // replaced the old one.
        const SerializableGuid played = Arrival<Request::PlayCommand>().Session;
        App().Tap("Screen/Controls/Window/Steps/Retry");
        Until([&] { return Arrival<Request::PlayCommand>().Session != played; });
        Wait(0.5);
        UntilPlaying();
    }
    UntilControls();
    // The loop leaves a fresh retry running. Once that has ended, the next start is refused, and
    // the player is led to the choice of music.
    service.script.Refuse("stage.StartStage");
    TapLabel("もう一度");
    TapLabel("OK");
    EXPECT_EQ(CurrentScene(), ActivityScene::MusicSelect);
}

TEST_F(Results, AnOutageAfterTheSongCostsNeitherThePlayNorItsBonus) {
    const Request::PlayCommand command = Admit(Official());
    Begin(command);
    // The play is put in the cache by hand, so that the test can see when it is removed.
    PlaySessionCache::Save(command.Session, 1, command.Fumen->Identifier, 0, {});
    service.Stop();
    PlayToTheEnd();
    // The first time, closing the error sends again while the service is still down. The second
    // time, the service is back before the error is closed, and the result gets through.
    for (int tries = 0; tries < 2; ++tries) {
        Until([] { return IsShown("Overlays/Error"); });
        Wait(0.5);
        Shoot("submission-failure");
        EXPECT_TRUE(PlaySessionCache::Contains(command.Session));
        if (tries == 1) service.Restart();
        App().Tap("Overlays/Error/Window/Buttons/Close");
        Wait(0.5);
    }
    UntilControls();
    EXPECT_FALSE(PlaySessionCache::Contains(command.Session));
    // The repeated attempts must leave one play on the server, not one for each attempt.
    EXPECT_EQ(StoredPlayer().plays.size(), 1);
    EXPECT_TRUE(Shows("動画でコイン2倍"));
}

TEST_F(Results, AResultThatTheServerRefusesForGoodLeadsHome) {
    const Request::PlayCommand command = Admit(Official());
    Begin(command);
    PlaySessionCache::Save(command.Session, 1, command.Fumen->Identifier, 0, {});
    service.script.Refuse("stage.Result", Server::Refusals::kMalformed);
    PlayToTheEnd();
    // Nine refusals show the server's message, and each OK sends the result again. The tenth ends
    // the attempts with a different message, after which the play is given up and the cache
    // cleared.
    for (int refusals = 1; refusals < 10; ++refusals) {
        Settle();
        EXPECT_TRUE(Shows(Server::Refusals::kMalformed.message));
        TapLabel("OK");
    }
    Settle();
    EXPECT_TRUE(Shows("結果を登録できませんでした"));
    Shoot("result-refused");
    TapLabel("OK");
    EXPECT_EQ(CurrentScene(), ActivityScene::Home);
    EXPECT_FALSE(PlaySessionCache::Contains(command.Session));
    EXPECT_EQ(StoredPlayer().openPlay.id, "") << "the title would offer to resume it";
}

TEST_F(Results, AReplyWithoutDataAndMaintenanceAreToldAndReboot) {
    const std::pair<std::function<void()>, const char*> kCases[] = {
        {[&] { service.script.Answer("stage.Result", "null"); }, "エラーが発生しました"},
        {[&] { service.script.Refuse("stage.Result", Server::Refusals::kMaintenance); }, "メンテナンス中"},
        {[&] { service.SetFault(Server::Fault::Maintenance); }, "メンテナンス中"}};
    for (const auto& [breakService, text] : kCases) {
        Begin(Admit(Official(), MusicPlayCategory::Unlimited));
        // The service breaks only after the play has begun, because starting the play needs it
        // too.
        breakService();
        PlayToTheEnd();
        Settle();
        EXPECT_TRUE(Shows(text) && !IsShown("Overlays/Loading")) << Description();
        TapLabel("OK");
        EXPECT_TRUE(HasRebooted());
    }
}

TEST_F(Results, TheSharedBonusOfAMatchThatWasResumedAloneIsShown) {
    Begin(Admit(Official()));
    // The two lists hold 30 and 12 of the same item, and the heading must show their sum, 42.
    service.script.Answer("stage.Result", R"({"reward_list": [{"id": 4, "count": 30, "box_type": 3}],
                                              "multi_reward_list": [{"id": 4, "count": 12, "grade": 2}]})");
    PlayToTheEnd();
    UntilControls();
    GoOnToTheOpenRewards();
    EXPECT_TRUE(Shows("協力ボーナス"));
    EXPECT_EQ(TextAt("Rewards/Window/Body/Coins/Heading/Sum"), "42");
}

TEST_F(Results, AfterAFailedRefreshTheGaugeStillStartsWhereThePlayerStood) {
    ChangePlayer([](Server::Player& player) { player.experience = 3; });
    PlayToControls(Admit(Official()));
    // The player's data cannot be fetched anew after the play, so the gauge has to show the
    // experience of 3 from before it.
    service.script.Refuse("user.GetSelfProfile");
    App().Tap("Screen/Controls/Window/Steps/Next");
    Until([] { return IsShown("Rewards/Window"); });
    EXPECT_EQ(TextAt("Rewards/Window/Body/Growth/Tile/Count"), "1");
    EXPECT_EQ(TextAt("Rewards/Window/Body/Growth/Growing/Current"), "3");
}

TEST_F(Results, AnAdvertDoublesTheCoinsOnceItIsWatchedAndClaimed) {
    auto& network = ScriptedAdvertNetwork::Provide();
    const int coins = Coins();
    PlayToControls(Admit(Official()));
    // An advert that is closed early earns nothing, but the offer stays and can be taken again.
    WatchAdvert(network, false);
    EXPECT_TRUE(Shows("最後まで再生されなかった"));
    TapLabel("OK");

    // The claim is sent but its reply is lost, so the player has to send it a second time.
    service.script.LoseReply("video.GetChanceTimeBonus");
    WatchAdvert(network, true);
    Shoot("claim-failure");
    service.script.Restore("video.GetChanceTimeBonus");
    TapLabel("もう一度");
    EXPECT_TRUE(Shows("2倍になりました"));
    TapLabel("OK");
    EXPECT_FALSE(Shows("動画でコイン2倍"));

    GoOnToTheOpenRewards();
    EXPECT_TRUE(Shows("コイン2倍！"));
    // The boxes show the plain coins. If they add up to 30, the balance must have grown by 60, and
    // a claim counted twice would exceed that.
    EXPECT_EQ(Coins(), coins + 2 * CoinsShown());
}

TEST_F(Results, ABonusThatTheServerRefusesForGoodIsNotClaimedForEver) {
    auto& network = ScriptedAdvertNetwork::Provide();
    PlayToControls(Admit(Official()));
    service.script.Refuse("video.GetChanceTimeBonus", Server::Refusals::kNotOffered);
    WatchAdvert(network, true);
    // The first refusal comes with the advert and nine more with these taps. After the tenth, the
    // only way on is OK, which reboots.
    for (int refusals = 1; refusals < 10; ++refusals) TapLabel("もう一度");
    EXPECT_TRUE(Shows(Server::Refusals::kNotOffered.message));
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
}

TEST_F(Results, AFavouriteMayBeAnsweredOnlyOnceThePlayerHasLeft) {
    PlayToControls(Admit(UploadChart()));
    service.script.LeaveUnanswered("lab.CheckLikeSeq");
    const std::size_t checks = service.script.Sent("lab.CheckLikeSeq").size();
    App().Tap(Labelled("いいね"));
    Until([&] { return service.script.Sent("lab.CheckLikeSeq").size() > checks; });
    // The reboot happens while the reply is still awaited. Only then is the service allowed to
    // answer, and the late answer must find nothing to disturb. No value is checked afterwards.
    Await(SystemContext::Reboot());
    service.script.Restore("lab.CheckLikeSeq");
    Settle();
}

TEST_F(Results, APlayersChartCanBeLikedVotedOnAndShared) {
    const Record<FumenSpecification> fumen = UploadChart();
    ASSERT_TRUE(fumen);
    // Reads the server's state anew at each call, so later checks see the likes and votes given in
    // the meantime. The chart must exist there, as the search result is not checked.
    const auto stored = [&] {
        const Server::World world = service.State();
        return *std::ranges::find(world.lab, fumen->Identifier, &Server::LabChart::id);
    };
    Begin(Admit(fumen));
    TouchNotes([](const INote& note) { return note.Identifier != 6; });
    UntilControls();
    Shoot("result-players-chart");

    // The refusal holds for one request, and it must neither open the error overlay nor count as a
    // like.
    service.script.Refuse("lab.LikeSeq", Server::Refusals::kMaintenance, 1);
    TapLabel("いいね");
    EXPECT_FALSE(IsShown("Overlays/Error") || Shows("いいね済み"));
    service.Stop();
    TapLabel("いいね");
    EXPECT_FALSE(Shows("いいね済み"));
    service.Restart();
    TapLabel("いいね");
    TapLabel("いいね済み");
    // The refused like and the successful one are the two. The tap during the outage never
    // arrived, and the tap on a chart already liked sends nothing.
    EXPECT_EQ(service.script.Sent("lab.LikeSeq").size(), 2);
    EXPECT_TRUE(stored().likes.contains(PlayerId()));

    TapLabel("レベル投票");
    Tap("LevelVote/Window/Body/Level");
    Shoot("vote-list");
    // The list is dragged from level 4 towards level 1 to bring level 7 into reach.
    Play(Hand().Drag(Labelled("Lv 4"), Labelled("Lv 1")));
    TapLabel("Lv 7");
    Shoot("vote");
    TapLabel("投票する");
    TapLabel("OK");
    // The server keeps levels in tenths, so level 7 is stored as 70.
    EXPECT_EQ(stored().votes[PlayerId()], 70);
    TapLabel("レベル投票");
    EXPECT_TRUE(Shows("Lv 7"));
    PressBack();

    TapLabel("シェア");
    Shoot("share-notice");
    auto& sheet = ScriptedShareSheet::Provide();
    // The first tap opened the notice, and this one shares.
    TapLabel("シェア");
    ASSERT_EQ(sheet.shared.size(), 1);
    EXPECT_THAT(sheet.shared[0].text, HasSubstr(std::to_string(Session().PlayResult().Score())));
    EXPECT_EQ(sheet.shared[0].image, Application::Current().PersistentFolder() / "Sharing/share.png");
    // The card must show the same ranks as the result screen.
    EXPECT_EQ(Find<SequenceGraphView>("ShareCard/Graph").Ranks(),
              Find<SequenceGraphView>("Screen/Graph").Ranks());
    Picture(*Png::Decode(*Files::Read(sheet.shared[0].image))).Save("play/share-card");
}

TEST_F(Results, TheTwentiethPlayAsksForAReviewAndFollowsTheAnswer) {
    auto& browser = ScriptedUrlOpener::Provide();
    auto& page = ScriptedWebView::Provide();
    const auto playUpToTheQuestion = [&] {
        service.Change([&](Server::World& world) {
            Server::Player& me = *std::ranges::find(world.players, PlayerId(), &Server::Player::id);
            // With 19 plays stored, the next one is the twentieth. A longer list is kept as it is,
            // so the second round asks after the twenty-first.
            me.plays.resize(std::max<std::size_t>(me.plays.size(), 19));
            me.wasAskedForReview = false;
        });
        PlayToControls(Admit(Official(), MusicPlayCategory::Unlimited));
        TapLabel("次へ");
    };
    playUpToTheQuestion();
    TapLabel("ご意見・お問い合わせ");
    EXPECT_THAT(page.loads, ElementsAre(HasSubstr("player_id=" + PlayerId())));
    TapLabel("閉じる");
    EXPECT_TRUE(StoredPlayer().wasAskedForReview);

    playUpToTheQuestion();
    TapLabel("レビューを書く");
    EXPECT_THAT(browser.opened, ElementsAre(NetworkService::Service().PlatformStoreLink));
    // The feedback was reported first, as 2, and the review second, as 1.
    EXPECT_THAT(service.script.Sent("stage.SetReview"), ElementsAre(HasSubstr(":2"), HasSubstr(":1")));

    // Here the mark of having been asked is left in place, so the player goes straight on.
    PlayToControls(Admit(Official(), MusicPlayCategory::Unlimited));
    TapLabel("次へ");
    EXPECT_EQ(CurrentScene(), ActivityScene::AlbumMusicSelect) << "the question is not asked again";
}

}  // namespace
}  // namespace Zentile
