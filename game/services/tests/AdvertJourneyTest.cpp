/*
 * Plays the bonus offer of a finished play from end to end: asking, watching, claiming and seeing
 * the coins arrive. `FinishAPlay` creates the session that a claim names and opens the scene, and
 * a tap on the request button then starts `OfferTheBonus`. The tests judge the outcome by the
 * requests sent, the messages shown and the player's coins before and after.
 */
#include <gmock/gmock.h>

#include "core/sound/BackSoundEngine.h"
#include "core/util/TaskExtend.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "engine/testing/Picture.h"
#include "net/api/Stage.h"
#include "net/api/Video.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "services/adverts/AdvertiseMoviePopup.h"
#include "services/adverts/ChanceTimeBonusPopup.h"
#include "services/adverts/ChanceTimeRequest.h"
#include "startup/testing/SceneRig.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/popup/NowLoadingPopup.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace GameRequest;
using Engine::Testing::Picture;
using testing::ElementsAre;
using testing::IsEmpty;

// The helpers and tests find objects by these names, so renaming one breaks the paths below.
constexpr std::string_view kScene = R"(
- {name: Overlays, template: Ui/Overlays.template}
- {name: Offer, template: Adverts/Offer.template, ChanceTimeBonusPopup: {focusHierarchy: Overlays}}
- {name: Movie, template: Adverts/Movie.template, AdvertiseMoviePopup: {focusHierarchy: Overlays}}
- name: Canvas
  Canvas:
  children:
    - {name: Background, Image: {sprite: Ui/Background.png}}
    - {name: Request, template: Adverts/Request.template}
)";
constexpr std::string_view kRequestButton = "Canvas/Request/Button";
constexpr std::string_view kSkipButton = "Movie/CancelArea/Skip";
constexpr const char* kClaim = "video.GetChanceTimeBonus";
constexpr const char* kGranted = "ボーナスを受け取りました。";
constexpr const char* kNotWatched = "動画が最後まで再生されませんでした。";
constexpr const char* kRetry = "もう一度送信します。";

/// The advert's widgets before the real service, driven as a result screen drives them.
class AdvertJourney : public testing::Test, protected Zentile::Testing::SceneRig {
protected:
    /// Sends an arcade play's result, and opens the screen with the offer as the service states it.
    void FinishAPlay() {
        const auto chart = FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic);
        // Read before the result is sent, so that the difference taken below is what this play
        // earned.
        const int before = Coins();
        session = Await(Stage::StartStage(1, chart->Identifier, PlayEntryMode::Action)).Contents;
        Await(Stage::Result(session, *chart, PlayResult(880'000, 100'000, ScoreRank::SSS, true, 101, true),
                            {}));
        // `Coins` counts from the player's profile as last loaded, so it must be loaded again
        // before the difference is taken.
        Await(PlayerProperty::Reset());
        coinsOfThePlay = Coins() - before;

        OpenText(kScene);
        // The service decides whether this session may earn the bonus, and the control is active
        // only if it agrees.
        Control().SetActive(Await(Video::CheckVideoTerm(session)).Contents.IsValidPromoteReward);
        // The mutex and the error popup are looked up at each request, not once at the
        // subscription.
        Control().OnRequest().Subscribe(Control(), [this] {
            return RunUnderLock(&Find<ContextMutex>("Overlays"), &Find<MessagePopup>("Overlays/Error"),
                                [this] { return OfferTheBonus(); });
        });
        Settle();
        // Drops the requests made by the set-up, so that a test's own list begins with its taps.
        service.TakeRequests();
    }

    void Accept() {
        Tap(kRequestButton);
        TapLabel("動画を見る");
    }

    void UntilShown(std::string_view text) {
        Until([&] { return Shows(text); });
        Settle();
    }

    static int Coins() { return PlayerProperty::Count(EmbeddedItemCode::CoinFree); }
    static ChanceTimeRequest& Control() { return Find<ChanceTimeRequest>("Canvas/Request"); }

    SerializableGuid session;
    int coinsOfThePlay = 0;

private:
    // Declining ends the flow before anything is sent. The control is switched off only after a
    // granted bonus, so a movie that was not watched leaves the offer open for another try.
    Task<> OfferTheBonus() {
        if (!co_await Find<ChanceTimeBonusPopup>("Offer").Open(BonusKind::Reward)) co_return;
        const bool isGranted = co_await Find<NowLoadingPopup>("Overlays/Loading").During(WatchAndClaim());
        if (isGranted) Control().SetActive(false);
        co_await Tell(isGranted ? kGranted : kNotWatched);
    }

    // Gives false when the movie earned no reward, in which case no claim is sent.
    Task<bool> WatchAndClaim() {
        const auto advert = co_await Video::GetAdList(AdvertiseMode::PromoteGift);
        BackSoundEngine::Stop();
        const auto reward =
            co_await Find<AdvertiseMoviePopup>("Movie").Open(advert.Contents.value(), AdvertiseCategory::G);
        // Resumed before the reward is looked at, so the music returns after an early close as
        // well.
        BackSoundEngine::Play(BackgroundSound::MainTheme);
        if (!reward) co_return false;
        // Repeats the claim until it succeeds. The player has to close the retry message before
        // the next attempt goes out.
        co_await TaskExtend::PromiseSucceessful([this] { return Claim(); }, [] { return Tell(kRetry); });
        // The granted coins count only after the profile has been loaded again, which thus happens
        // before the success message.
        co_return co_await PlayerProperty::Reset();
    }

    Task<bool> Claim() { co_return (co_await Video::GetRewardsBonus(session)).IsSuccess(); }
    static Task<> Tell(std::string text) { co_await Find<MessagePopup>("Overlays/Message").Open(text); }
};

TEST_F(AdvertJourney, TheServicesMovieEarnsThePlaysCoinsAgain) {
    FinishAPlay();
    // Without coins from the play, the comparison of balances at the end would prove nothing.
    ASSERT_GT(coinsOfThePlay, 0);
    const int coins = Coins();
    Shoot("request-on");
    Accept();
    Until([] { return IsShown("Movie/MovieArea"); });
    Wait(2);
    const Picture earlier = Picture::Take();
    Shoot("movie");
    // Two seconds into the movie, skipping must not be possible yet.
    EXPECT_FALSE(IsShown(kSkipButton));
    Wait(3.5);
    // Compares two pictures taken 3.5 seconds apart; more than 1000 differences are taken as the
    // sign that the movie runs and does not stand on one frame.
    EXPECT_GT(Picture::Take().Differences(earlier, 32), 1000);
    Shoot("movie-skippable");
    // The size changes in mid-movie and back again. The playback must survive both, since the
    // reward below depends on its end.
    Resize();
    Wait(5);
    Shoot("movie-tall");
    Resize(1920);

    UntilShown(kGranted);
    TapLabel("OK");
    // The exact list proves that the movie was fetched from the service and that the bonus was
    // claimed once, before the profile was loaded.
    EXPECT_THAT(service.TakeRequests(),
                ElementsAre("video.GetAdList", "/movies/advert.ogv", kClaim, "user.GetSelfProfile"));
    EXPECT_EQ(Coins(), coins + coinsOfThePlay);
    EXPECT_FALSE(IsShown("Movie"));
    Shoot("request-off");
    // The bonus is used up, so a tap where the button was must not bring the offer back.
    Play(Hand().Tap(std::string(kRequestButton)));
    EXPECT_FALSE(IsShown("Offer"));
}

TEST_F(AdvertJourney, DecliningSendsNothingAndSkippingStillEarnsThreeTimesADay) {
    for (int play = 0; play < 3; ++play) {
        FinishAPlay();
        Tap(kRequestButton);
        // Going back counts as declining: nothing is sent, and the same offer can still be
        // accepted right after.
        PressBack();
        EXPECT_THAT(service.TakeRequests(), IsEmpty());

        const int coins = Coins();
        Accept();
        Until([] { return IsShown(kSkipButton); });
        // A skipped movie counts as watched, so the full coins of the play are granted.
        Tap(kSkipButton);
        EXPECT_TRUE(Shows(kGranted));
        EXPECT_EQ(Coins(), coins + coinsOfThePlay);
        TapLabel("OK");
    }
    // The fourth play still earns its own coins, but the three bonuses are used up and the service
    // makes no further offer.
    FinishAPlay();
    ASSERT_GT(coinsOfThePlay, 0);
    EXPECT_FALSE(Control().IsActive());
}

TEST_F(AdvertJourney, AnAdvertClosedEarlyKeepsTheOfferAndAFailedClaimIsSentAgain) {
    // With the network scripted, the test decides separately whether an advert gives its reward
    // and when it closes.
    auto& network = Engine::Testing::ScriptedAdvertNetwork::Provide();
    const auto showAdvert = [&] {
        Accept();
        network.FinishLoading();
        Settle();
    };
    FinishAPlay();
    showAdvert();
    // No reward came before the close, so the flow must end without a claim.
    network.Close();
    UntilShown(kNotWatched);
    TapLabel("OK");
    EXPECT_THAT(service.script.Sent(kClaim), IsEmpty());

    // Only the first two claims are refused. They bring the retry message twice, and the third
    // claim succeeds, which makes three in all.
    service.script.Refuse(kClaim, Server::Refusals::kNotOffered, 2);
    showAdvert();
    network.Reward({"coins", 1});
    network.Close();
    for (const char* message : {kRetry, kRetry, kGranted}) {
        UntilShown(message);
        TapLabel("OK");
    }
    EXPECT_EQ(service.script.Sent(kClaim).size(), 3);
    EXPECT_FALSE(Control().IsActive());
}

TEST_F(AdvertJourney, EachOfferHasItsTextAndAnAnswerOfItsOwn) {
    OpenText(kScene);
    // Opens the popup, checks its text and answers through the labelled button. The answer is
    // awaited last because it stays pending until that tap.
    const auto ask = [&](BonusKind kind, std::string_view text, std::string_view picture,
                         std::string_view button) {
        const Task<bool> answer = Find<ChanceTimeBonusPopup>("Offer").Open(kind);
        Settle();
        EXPECT_TRUE(Shows(text)) << text;
        if (!picture.empty()) Shoot(picture);
        TapLabel(button);
        return Await(answer);
    };
    EXPECT_TRUE(ask(BonusKind::Stamina, "スタミナが回復", "offer-stamina", "動画を見る"));
    EXPECT_FALSE(ask(BonusKind::Reward, "コインが2倍", "offer-reward", "やめる"));
    EXPECT_TRUE(ask(BonusKind::FreePlay, "1回プレー", "offer-free-play", "動画を見る"));
    // The zero value of the kind must show the same text as `FreePlay`. The empty picture name
    // means that no picture is taken.
    EXPECT_FALSE(ask(BonusKind{}, "1回プレー", "", "やめる"));
}

}  // namespace
}  // namespace Zentile
