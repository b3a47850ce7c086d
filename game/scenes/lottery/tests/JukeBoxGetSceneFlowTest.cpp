/*
 * Plays the lottery's result scene by finger, mouse and back key, and checks what is shown, where
 * the player ends up and what the service has stored. A test either pays for a draw in the album
 * scene or enters the result directly with prizes of its own choice, which charges nothing.
 * Perform stops stepping the app as soon as the gesture is over, so that the cube can be examined
 * in mid-motion.
 */
#include <gmock/gmock.h>

#include "engine/sound/output/ManualSink.h"
#include "engine/sound/testing/TestSounds.h"
#include "records/local/UserOptionContext.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lottery/albums/JukeBoxMusicCard.h"
#include "scenes/lottery/result/CubeSpinner.h"
#include "scenes/lottery/testing/LotteryRig.h"
#include "startup/testing/Outage.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Zentile::Testing;
using CubeState = CubeSpinner::CubeState;
using enum PlayDifficulty;

// Gestures on the cube start here. The point must not lie on a button, since a contact that begins
// on one belongs to the button and does not turn the cube.
constexpr Vector2 kCentre{540, 960};
constexpr std::string_view kReveal = "Canvas/Result/Reveal";
constexpr std::string_view kList = "Canvas/Result/List/Charts";
constexpr std::string_view kRetry = "もう一度まわす";

class JukeBoxGetSceneFlowTest : public testing::Test {
protected:
    // The type decides whether the draw can be repeated: with the rig's usual purse of coins a
    // single draw can, but a pick-up cannot, as there is no ticket for it.
    void OpenWithOne(GachaType type = GachaType::One) {
        rig.OpenResult(LotteryRig::kFestival, type, {{MusicRecords::Get(4), Basic}});
    }

    // Runs the app at a fixed frame rate. A move of 0.1 seconds gets about 3 frames at 30 a second
    // and about 12 at 120.
    void Perform(const Hand& hand, double framesPerSecond = 60) {
        while (!hand.IsDone()) rig.App().Step(1 / framesPerSecond);
    }

    Object& Row(int index) { return *rig.Find<ScrollableSelectableList>(kList).Items().at(index).item; }
    CubeState State() { return rig.Find<CubeSpinner>().State(); }
    // The angle from the unturned position in radians, whatever the axis, so a cube at rest gives
    // 0.
    float Tilt() { return rig.Find<Cube>().GetRotation().RadiansTo({}); }

    LotteryRig rig;
};

TEST_F(JukeBoxGetSceneFlowTest, TenAreDrawnRevealedUntilTheSkipAndOneIsPlayed) {
    // A new player has already won some charts, so the ten are checked as a difference, and then
    // one by one by their identifiers.
    const std::size_t wonBefore = rig.StoredPlayer().wonCharts.size();
    rig.OpenAlbum(LotteryRig::kJourney);
    rig.TapLabel("10回まわす");
    rig.TapLabel("コインでまわす");
    const std::vector<Lottery::Chart> won = rig.Won();
    const auto stored = rig.StoredPlayer().wonCharts;
    ASSERT_EQ(won.size(), 10u);
    EXPECT_EQ(stored.size(), wonBefore + 10);
    for (const auto& [song, difficulty] : won)
        EXPECT_TRUE(
            stored.contains(FumenRecords::GetOfficialFumen(song->Identifier, difficulty)->Identifier));

    rig.PressBack();
    rig.Shoot("cube");
    Perform(Hand().Flick(kCentre, kCentre + Vector2{300, 120}));
    rig.Wait(0.7);
    EXPECT_FALSE(rig.IsShown("Canvas/SkipSpin"));
    rig.Shoot("cube-spinning");
    rig.Settle();
    // The first prize is up without a tap, so only the second and third need one.
    for (int index = 0; index < 3; ++index) {
        if (index > 0) rig.Tap(kReveal);
        EXPECT_EQ(rig.TextAt("Canvas/Result/Reveal/Window/Title"), won[index].first->DisplayOrientedTitle);
    }
    rig.Shoot("reveal");
    rig.TapLabel("スキップ");
    EXPECT_FALSE(rig.IsShown(kReveal));
    EXPECT_EQ(rig.Find<ScrollableSelectableList>(kList).Count(), 10);

    // No row has been chosen yet, so this tap must leave the player in the scene, or the next line
    // would find no row to tap.
    rig.TapLabel("この譜面で遊ぶ");
    rig.Tap(Row(3));
    rig.Until([&] { return rig.Find<PreviewClipPlayer>().IsPlaying(); });
    rig.Shoot("won-ten");
    rig.Resize(2400);
    rig.Settle();
    rig.Shoot("won-ten-tall");
    // With this style the play button leads to the song selection by a MusicSelectCommand, whose
    // song and difficulty are compared with the chosen row below.
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    rig.TapLabel("この譜面で遊ぶ");
    const auto selection = rig.Arrival<Request::MusicSelectCommand>();
    EXPECT_EQ(Lottery::Chart(selection.Music, selection.Difficulty), won[3]);
}

// A lone prize has no list to choose from: its card stands in place of the list, its preview
// starts without a tap on it, and the play button takes it at once.
TEST_F(JukeBoxGetSceneFlowTest, AChartThatWasWonAloneIsShownLargeAndChosen) {
    OpenWithOne();
    rig.TapLabel("スキップ");
    rig.Until([&] { return rig.Find<PreviewClipPlayer>().IsPlaying(); });
    EXPECT_EQ(rig.TextAt("Canvas/Result/List/Chart/Title"), MusicRecords::Get(4)->DisplayOrientedTitle);
    EXPECT_FALSE(rig.IsShown(kList));
    rig.Resize(2400);
    rig.Shoot("won-one-tall");
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    rig.TapLabel("この譜面で遊ぶ");
    const auto selection = rig.Arrival<Request::MusicSelectCommand>();
    EXPECT_EQ(Lottery::Chart(selection.Music, selection.Difficulty),
              Lottery::Chart(MusicRecords::Get(4), Basic));
}

TEST_F(JukeBoxGetSceneFlowTest, ADoubleTapOnAPrizeSkipsNoOther) {
    // The first tap moves from song 4 to song 5. If the second counted as well, the title would be
    // that of song 6, which is why there are three prizes.
    for (const double pause : {0.05, 0.1, 0.15, 0.2, 0.25, 0.3}) {
        rig.OpenResult(
            LotteryRig::kFestival, GachaType::Ten,
            {{MusicRecords::Get(4), Basic}, {MusicRecords::Get(5), Basic}, {MusicRecords::Get(6), Basic}});
        Perform(Hand().Flick(kCentre, kCentre + Vector2{300, 120}));
        rig.Wait(0.7);
        rig.Settle();
        rig.Play(Hand().Tap(kReveal).Wait(pause).Tap(kReveal));
        EXPECT_EQ(rig.TextAt("Canvas/Result/Reveal/Window/Title"), MusicRecords::Get(5)->DisplayOrientedTitle)
            << pause;
    }
}

TEST_F(JukeBoxGetSceneFlowTest, AWeakDragSpringsBackAndAFlickSpinsByFingerAndMouseAtAnyFrameRate) {
    for (const std::int64_t finger : {std::int64_t{0}, FingerEvent::kMouse}) {
        // In the last case the finger rests for 0.016 seconds before it lifts. At 120 frames a
        // second that is about two frames without movement, and the gesture must still count as a
        // flick.
        for (const auto [rate, rest] : {std::pair(30, 0.0), {120, 0.0}, {120, 0.016}}) {
            SCOPED_TRACE(fmt::format("finger {} at {}, lifted after {}", finger, rate, rest));
            OpenWithOne();
            Perform(Hand(finger).Drag(kCentre, kCentre + Vector2{40, 0}), rate);
            EXPECT_EQ(State(), CubeState::Back);
            // The cube is already springing back when it is measured, so the check asks for a
            // small angle, about 6 degrees, and not for the full turn of the drag.
            EXPECT_GT(Tilt(), 0.1f);
            rig.Wait(0.8);
            EXPECT_EQ(State(), CubeState::Idle);
            EXPECT_NEAR(Tilt(), 0, 0.01f);

            Perform(Hand(finger).Press(kCentre).MoveTo(kCentre + Vector2{300, 0}, 0.1).Wait(rest).Lift(),
                    rate);
            // The comparison relies on the order of CubeState, where End follows Spin, so a spin
            // that is already over passes too.
            EXPECT_GE(State(), CubeState::Spin);
            // Gives the spin four seconds at either rate, which is 120 steps at 30 frames a second
            // and 480 at 120, and stops at the first frame that shows the prize.
            for (int frame = 0; frame < 4 * rate && !rig.IsShown(kReveal); ++frame)
                rig.App().Step(1.0 / rate);
            EXPECT_TRUE(rig.IsShown(kReveal));
            EXPECT_FALSE(rig.IsShown("Canvas/Result/Skip"));
        }
    }
}

TEST_F(JukeBoxGetSceneFlowTest, TheCubeIsHeardForAsLongAsItWaits) {
    OpenWithOne();
    // The recording covers the fifth and sixth second of the wait, so a short sound at the entry
    // would not be enough to pass.
    rig.Wait(4);
    ManualSink& device = Services::Get<ManualSink>();
    device.Record();
    rig.Wait(2);
    EXPECT_GT(Engine::Testing::Peak(device.TakeRecording()), 0.05f);
}

TEST_F(JukeBoxGetSceneFlowTest, AFingerThatSlipsOnTheSkipButtonSkips) {
    OpenWithOne();
    const Vector2 button = Spot("Canvas/SkipSpin").position;
    // Eight pixels in 0.01 seconds is 800 pixels a second, a fast movement. As it begins on the
    // button it must press the button and not turn the cube.
    rig.Play(Hand().Flick(button, button + Vector2{8, 0}, 0.01));
    EXPECT_TRUE(rig.Shows(kRetry));
}

TEST_F(JukeBoxGetSceneFlowTest, ADoubleTapOnTheSkipButtonPressesNothingThatComesInUnderIt) {
    // The first tap brings in the result with its own buttons, and the second lands on the same
    // spot after it. Had it pressed one that leads away, the scene would have changed.
    for (const double pause : {0.05, 0.1, 0.2, 0.3}) {
        OpenWithOne();
        const Vector2 button = Spot("Canvas/SkipSpin").position;
        rig.Play(Hand().Tap(button).Wait(pause).Tap(button));
        EXPECT_EQ(rig.CurrentScene(), ActivityScene::JukeboxGet) << pause;
    }
    // Shows that the exchange button does lead away when it is tapped on purpose, so that the
    // check in the loop means something.
    rig.TapLabel("コイン交換");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Purchase);
}

TEST_F(JukeBoxGetSceneFlowTest, AGrabStopsTheCubeOnItsWayBack) {
    OpenWithOne();
    // The gesture ends with the finger still down. It catches the cube 0.3 seconds into its way
    // back and holds it through the wait that follows.
    Perform(Hand().Drag(kCentre, kCentre + Vector2{200, 0}).Wait(0.3).Press(kCentre).Wait(0.05));
    const float held = Tilt();
    rig.Wait(1);
    // An angle this large shows that the cube was caught on its way. One already at rest would
    // also keep its angle, and the comparison below would prove nothing.
    EXPECT_GT(held, 0.5f);
    EXPECT_FLOAT_EQ(Tilt(), held);
}

TEST_F(JukeBoxGetSceneFlowTest, AnAlbumIsFinishedByDrawingAgainAndByPickupsAndOpensComplete) {
    rig.ChangePlayer([](Server::Player& player) { player.items[LotteryRig::kPickupTicket] = 3; });
    rig.OpenAlbum(LotteryRig::kJourney);
    rig.TapLabel("10回まわす");
    rig.TapLabel("コインでまわす");
    rig.TapLabel("スキップ");
    rig.TapLabel(kRetry);
    rig.TapLabel("コインでまわす");
    rig.TapLabel("スキップ");
    // Two draws of ten take 20 of the album's 21 charts, and a third would need ten more. The
    // percentage below is 20 * 100 / 21, rounded to 95.2.
    EXPECT_FALSE(rig.Shows(kRetry)) << "one chart is left";
    rig.PressBack();
    EXPECT_EQ(rig.TextAt("Album/Window/Progress/Percent"), "95.2%");
    rig.PressBack();
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home) << "a repeated draw leaves nothing on the stack";

    rig.OpenAlbum(LotteryRig::kFestival);
    // The album lacks the three charts of one song, so each round takes one of them and one of the
    // three tickets. The first starts from the album, the others from the result scene.
    for (int pickup = 0; pickup < 3; ++pickup) {
        rig.TapLabel(pickup == 0 ? "ピックアップ" : kRetry);
        rig.TapLabel("Pocket Comet");
        rig.TapLabel("チケットを使う");
        rig.TapLabel("スキップ");
        if (pickup == 0) rig.Shoot("won-one");
    }
    EXPECT_FALSE(rig.Shows(kRetry));
    rig.Tap("Canvas/Result/List/Back");
    EXPECT_EQ(rig.TextAt("Album/Window/Progress/Percent"), "100.0%");
    for (const auto& card : rig.FindAll<JukeBoxMusicCard>())
        EXPECT_TRUE(card->IsUnlockedBasic() && card->IsUnlockedAdvance() && card->IsUnlockedExtreme());
    rig.Shoot("album-complete");
}

TEST_F(JukeBoxGetSceneFlowTest, WhoComesBackFindsTheListAsHeLeftIt) {
    rig.OpenResult(LotteryRig::kFestival, GachaType::Ten,
                   {{MusicRecords::Get(4), Basic}, {MusicRecords::Get(5), Basic}});
    rig.TapLabel("スキップ");
    rig.Tap(Row(1));
    rig.TapLabel("この譜面で遊ぶ");
    // Coming back must restore the result and not replay it: no prize is revealed again, the
    // second row is still chosen and its preview plays.
    rig.Await(SystemContext::Back());
    rig.Until([&] { return rig.Find<PreviewClipPlayer>().IsPlaying(); });
    EXPECT_FALSE(rig.IsShown(kReveal));
    EXPECT_EQ(rig.Find<ScrollableSelectableList>(kList).Selected(), 1);
    rig.Shoot("won-back");
    rig.TapLabel("この譜面で遊ぶ");
    EXPECT_NE(rig.CurrentScene(), ActivityScene::JukeboxGet);
}

TEST_F(JukeBoxGetSceneFlowTest, ATicketFromTheExchangePaysForAnotherDrawAndTheSongGoesOn) {
    OpenWithOne(GachaType::Pickup);
    rig.TapLabel("スキップ");
    EXPECT_FALSE(rig.Shows(kRetry));
    rig.TapLabel("コイン交換");
    // The ticket arrives while the player is at the exchange, so the result scene has to look at
    // the purse again on its return to offer the repeat.
    rig.ChangePlayer([](Server::Player& player) { player.items[LotteryRig::kPickupTicket] = 1; });
    rig.Await(SystemContext::Back());
    rig.Until([&] { return rig.Find<PreviewClipPlayer>().IsPlaying(); });
    EXPECT_TRUE(rig.Shows(kRetry));
}

TEST_F(JukeBoxGetSceneFlowTest, APrizeWhoseSongIsUnknownIsNotRevealedAndCannotBePlayed) {
    // The first prize has no song. The reveal must therefore begin with the second one, whose
    // title is expected right after the flick.
    rig.OpenResult(LotteryRig::kFestival, GachaType::Ten,
                   {{nullptr, Basic}, {MusicRecords::Get(5), Extreme}});
    rig.Play(Hand().Flick(kCentre, kCentre + Vector2{0, 300}));
    EXPECT_TRUE(rig.Shows("Pocket Comet"));
    rig.Tap(kReveal);
    rig.Tap(Row(1));
    // The row without a song is tapped last. The play button must then do nothing, even though a
    // playable row was chosen just before.
    rig.Tap(Row(0));
    rig.TapLabel("この譜面で遊ぶ");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::JukeboxGet);

    // The visits so far are taken out first, so that the list below holds only what the two
    // fingers cause: one visit, though both tap the button.
    rig.TakeVisits();
    Hand(1).Tap(rig.Labelled("コイン交換"));
    rig.Play(Hand(2).Tap(rig.Labelled("コイン交換")));
    EXPECT_THAT(rig.TakeVisits(), testing::ElementsAre(ActivityScene::Purchase));
}

TEST_F(JukeBoxGetSceneFlowTest, TheBackKeyClosesOnlyTheMessageOfAFailedPreviewAndATapOnTheCardTriesAgain) {
    rig.OpenResult(LotteryRig::kJourney, GachaType::One, {{MusicRecords::Get(12), Basic}});
    // The service stops only after the scene is open, so that the preview is what fails. The error
    // taken below names the clip of song 12.
    rig.service.Stop();
    rig.TapLabel("スキップ");
    rig.Until([&] { return rig.Shows("試聴を再生できませんでした"); });
    EXPECT_THAT(rig.TakeErrors(), testing::ElementsAre(testing::HasSubstr("12_preview")));
    rig.Settle();
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::JukeboxGet);
    EXPECT_TRUE(IsFree(rig));

    rig.service.Restart();
    rig.Tap("Canvas/Result/List/Chart");
    rig.Until([&] { return rig.Find<PreviewClipPlayer>().IsPlaying(); });
}

TEST_F(JukeBoxGetSceneFlowTest, EachFailedRequestOfARepeatSaysWhyAndCostsNothing) {
    for (const std::string_view command : {"gacha.CheckCoin", "gacha.Exec"}) {
        OpenWithOne();
        rig.TapLabel("スキップ");
        const bool isDraw = command == "gacha.Exec";
        for (const Outage outage : kOutages) {
            SCOPED_TRACE(fmt::format("{} {}", command, static_cast<int>(outage)));
            // The check of the coins is sent by the repeat button, the draw by the confirmation.
            // To make the draw alone fail, the confirmation is opened before the outage begins.
            if (isDraw) rig.TapLabel(kRetry);
            During(rig, outage, command, [&] { rig.TapLabel(isDraw ? "コインでまわす" : kRetry); });
            EXPECT_TRUE(rig.Shows(MessageOf(outage, "抽選を確認できませんでした")));
            rig.TapLabel("OK");
            EXPECT_TRUE(outage == Outage::Maintenance ? rig.HasRebooted() : IsFree(rig));
        }
    }
    EXPECT_EQ(rig.StoredPlayer().items[LotteryRig::kCoin], 5000);
}

TEST_F(JukeBoxGetSceneFlowTest, ARepeatNeedsThePlayerRefreshedBeforeAndOutlastsAFailedRefreshAfter) {
    OpenWithOne();
    rig.TapLabel("スキップ");
    // The refusal hits the refresh before the draw. The repeat stops with a message, and nothing
    // has been paid yet.
    rig.service.script.Refuse("user.GetSelfProfile", Server::Refusals::kBroken, 1);
    rig.TapLabel(kRetry);
    EXPECT_TRUE(rig.Shows("データを更新できませんでした"));
    rig.PressBack();
    ASSERT_EQ(rig.CurrentScene(), ActivityScene::JukeboxGet) << "one press closes only the message";
    EXPECT_TRUE(IsFree(rig));

    // This time the songs fail to refresh after the draw is paid. The message may appear, but the
    // prize must still be shown once it is closed.
    rig.service.script.Refuse("music.GetMusicInfo", Server::Refusals::kBroken, 1);
    rig.TapLabel(kRetry);
    rig.TapLabel("コインでまわす");
    EXPECT_FALSE(rig.IsShown("Overlays/Loading"));
    rig.TapLabel("OK");
    // Song 5 is the one song that the festival still lacks, so it can only come from the new draw.
    // The prize before it was song 4.
    EXPECT_EQ(rig.Won().at(0).first->Identifier, 5);
}

}  // namespace
}  // namespace Zentile
