/*
 * Drives the popups that surround a play with simulated taps and back presses, and checks the
 * answers of their tasks. Opening returns a pending task, a settling wait lets the animation run
 * out, and awaiting the task after the last press yields the response. The store review and audio
 * route cases have no window: they make the device services succeed, fail or report, and check
 * what is passed on.
 */
#include "engine/outside/AudioRoute.h"
#include "engine/outside/testing/ScriptedServices.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/popup/play/LevelUpPopup.h"
#include "ui/popup/play/RestartPopup.h"
#include "ui/popup/play/ReviewPopup.h"
#include "ui/popup/play/StoreReviewer.h"
#include "ui/popup/tests/PopupStage.h"

namespace Zentile {
namespace {

using namespace Engine;

using PlayPopups = PopupStage;

TEST_F(PlayPopups, ThePauseMenuAsksBeforeItExitsAndStaysWhenDeclined) {
    const auto answer = app.Find<RestartPopup>("Restart").Open(MusicPlayCategory::Arcade);
    Settle();
    // Retry is hidden for Arcade; the Unlimited case further down can tap it.
    EXPECT_FALSE(Scenes::FindObject("Restart/Window/Body/Retry")->IsActive());
    {
        // While this lock on the overlays is held, a tap on Exit must not bring up the
        // confirmation. The closing brace releases it, and only then does the same tap work.
        const MutexLock lock = app.Await(app.Find<ContextMutex>("Overlays").Lock());
        app.Tap("Restart/Window/Body/Exit");
        Settle();
        EXPECT_EQ(Focused(), "Restart");
    }

    app.Tap("Restart/Window/Body/Exit");
    Settle();
    EXPECT_EQ(Focused(), "Confirm");
    EXPECT_NE(TextAt("Restart/Confirm/Window/Body/Text"), "");
    Shoot("restart-confirm");
    // Declining closes the confirmation alone, so the menu's own task must still be pending.
    Back();
    Settle();
    EXPECT_EQ(Focused(), "Restart");
    EXPECT_TRUE(answer.IsPending());

    app.Tap("Restart/Window/Body/Exit");
    Settle();
    app.Tap("Restart/Confirm/Window/Buttons/Accept");
    EXPECT_EQ(app.Await(answer), RestartPopupResponse::Exit);
}

TEST_F(PlayPopups, OfTwoFingersOnThePauseMenuOnlyTheFirstIsHeard) {
    const auto answer = app.Find<RestartPopup>("Restart").Open(MusicPlayCategory::Arcade);
    Settle();
    Hand(1).Tap("Restart/Window/Body/Exit");
    app.Play(Hand(2).Tap("Restart/Window/Body/Continue"));
    Settle();
    EXPECT_EQ(Focused(), "Confirm");
    EXPECT_TRUE(answer.IsPending());
    app.Tap("Restart/Confirm/Window/Buttons/Cancel");
    Settle();
    app.Tap("Restart/Window/Body/Continue");
    EXPECT_EQ(app.Await(answer), RestartPopupResponse::Continue);
    EXPECT_EQ(Focused(), "");
}

TEST_F(PlayPopups, ThePauseMenuRetriesAnUnlimitedPlayAndContinuesOnTheBackKey) {
    auto& popup = app.Find<RestartPopup>("Restart");
    const auto retried = popup.Open(MusicPlayCategory::Unlimited);
    Settle();
    Shoot("restart");
    app.Tap("Restart/Window/Body/Retry");
    EXPECT_EQ(app.Await(retried), RestartPopupResponse::Retry);

    // The same popup opens again after it has answered, so the earlier Retry must not leak into
    // this answer.
    const auto continued = popup.Open(MusicPlayCategory::Unlimited);
    Settle();
    Back();
    EXPECT_EQ(app.Await(continued), RestartPopupResponse::Continue);
}

TEST_F(PlayPopups, TheReviewQuestionGivesEachAnswer) {
    using enum ReviewPopupResponse;
    // The pair without a button stands for the back key, which must answer like the Close button.
    const std::pair<std::string, ReviewPopupResponse> cases[] = {
        {"Body/Review", Review}, {"Buttons/Close", Close}, {"Body/Contact", Contact}, {"", Close}};
    for (const auto& [button, expected] : cases) {
        const auto answer = app.Find<ReviewPopup>("Review").Open();
        Settle();
        if (button.empty()) {
            Shoot("review");
            Back();
        } else {
            app.Tap("Review/Window/" + button);
        }
        EXPECT_EQ(app.Await(answer), expected) << button;
    }
}

TEST_F(PlayPopups, TheStoreReviewSucceedsOnlyWhenBothItsStepsDo) {
    auto& store = Testing::ScriptedStoreReview::Provide();
    EXPECT_TRUE(app.Await(StoreReviewer::RequestReview()));
    store.launch = Failure{"InternalError"};
    EXPECT_FALSE(app.Await(StoreReviewer::RequestReview()));
    store.request = Failure{"NoStore"};
    EXPECT_FALSE(app.Await(StoreReviewer::RequestReview()));
    // The first call launches, the second launches and fails, and the third stops at the failed
    // request: two launches for three calls.
    EXPECT_EQ(store.launches, 2);
}

TEST_F(PlayPopups, TheLevelUpEffectEndsByItselfEvenWhenOpenedAsItsSceneStarts) {
    SceneLoader::LoadNow("PopupSpecimen");
    auto& popup = app.Find<LevelUpPopup>("LevelUp");
    const Task<bool> effect = popup.Open();
    // Close does not cut the effect short: it is still pending 0.6 seconds later and gives true
    // within the 2 seconds after that.
    popup.Close();
    Settle();
    Shoot("level-up");
    EXPECT_TRUE(effect.IsPending());
    app.StepFor(2);
    EXPECT_TRUE(effect.Result());
}

TEST_F(PlayPopups, TheRouteReceiverOutlivesTheSceneAndPassesTheDevicesReportsOn) {
    AudioRouteChangeReceiver::OnRuntimeMethodLoad();
    SceneLoader::LoadNow("PopupSpecimen");
    app.Step();
    // Reported before anyone listens, so it must not turn up in the reports, which begin with the
    // later true.
    AudioRoute::Current().ReportChange(false);

    std::vector<bool> reports;
    const Subscription listening = AudioRouteChangeReceiver::OnChangeAudioRoute().Subscribe(
        [&](bool isPluggedIn) { reports.push_back(isPluggedIn); });
    const Task<Unit> interruption = AudioRouteChangeReceiver::OnInterruptedAudio().First();
    AudioRoute::Current().ReportChange(true);
    // Reaches the listeners as false, like an unplugged device, and leaves the interruption task
    // pending.
    AudioRouteChangeReceiver::NotifyBecomingNoisy();
    EXPECT_THAT(reports, testing::ElementsAre(true, false));
    EXPECT_TRUE(interruption.IsPending());
    AudioRoute::Current().ReportInterruption();
    EXPECT_EQ(interruption.Status(), TaskStatus::Done);
}

}  // namespace
}  // namespace Zentile
