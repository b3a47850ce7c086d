/*
 * Checks the popups that make a player wait: the shutter, the triggers that follow it and the
 * download popup. The download is a work whose progress and end the test supplies by hand, so the
 * states in between can be looked at. The shutter cases follow its holds and withdrawals, and the
 * back key case counts the presses that get past the overlays to the scene.
 */
#include "engine/canvas/Group.h"
#include "ui/focus/PhysicalInpuDispatcher.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/tests/PopupStage.h"
#include "ui/popup/wait/DownloadProgressPopup.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {
namespace {

using namespace Engine;

/// A download that the test moves on.
struct Work final : Baskel::IDownloadWork {
    bool failsAtOnce = false;
    ProgressSink report;
    // Made anew by each run that gets this far, so one work can be run more than once.
    std::optional<CompletionSource<bool>> end;

    Task<bool> Run(ProgressSink progress, CancelToken cancellation) override {
        // Thrown before the sink and the end are set, so such a run can end only by its exception.
        if (failsAtOnce) throw Error("the disk is full");
        report = std::move(progress);
        co_return co_await end.emplace(cancellation).GetTask();
    }
    int Count() const override { return 1; }
    std::int64_t Size() const override { return 1; }
    bool IsDone() const override { return false; }
    std::shared_ptr<IDownloadWork> Retry() override { return nullptr; }
};

class WaitPopups : public PopupStage {
protected:
    // Looked up on each call, because some tests load another scene and a kept reference would
    // point to the old object.
    ShutterPopup& Shutter() { return app.Find<ShutterPopup>("Overlays/Shutter"); }
    DownloadProgressPopup& Download() { return app.Find<DownloadProgressPopup>("Overlays/Download"); }
    std::string Percentage() { return TextAt("Overlays/Download/Window/Body/Counter"); }
    bool IsShut() { return app.Find<Animator>("Overlays/Shutter").CurrentState() == "Shut"; }

    const std::shared_ptr<Work> work = std::make_shared<Work>();
};

TEST_F(WaitPopups, TheShutterAnswersItsHoldersOnlyWhenItHasWithdrawn) {
    int withdrawals = 0;
    const Subscription counting = Shutter().OnBeginClose().Subscribe([&] { ++withdrawals; });
    // This early Close finds no hold and is ignored. Two openings then make 2 and the next Close
    // leaves 1, so the shutter stays; only the Close after the checks reaches 0 and withdraws it.
    Shutter().Close();
    const Task<Unit> first = Shutter().Open();
    Settle();
    const Task<Unit> second = Shutter().Open();
    Shutter().Close();
    Settle();
    EXPECT_TRUE(IsShut());
    EXPECT_EQ(Focused(), "Shutter");
    EXPECT_EQ(withdrawals, 0);

    Shutter().Close();
    app.StepFor(0.2);
    Shoot("shutter-withdrawing");
    EXPECT_EQ(withdrawals, 1);
    EXPECT_TRUE(first.IsPending());

    // The withdrawal that is under way must not answer a new holder.
    const Task<Unit> third = Shutter().Open();
    Settle();
    EXPECT_TRUE(IsShut());
    EXPECT_TRUE(third.IsPending());

    Shutter().Close();
    Settle();
    EXPECT_FALSE(first.IsPending() || second.IsPending() || third.IsPending());
    EXPECT_EQ(Focused(), "");
}

TEST_F(WaitPopups, AShutterOpenedAsItsSceneStartsIsShutInTheFirstPicture) {
    app.Inject(ResizeEvent{{1080, 2400}});
    SceneLoader::LoadNow("PopupSpecimen");
    Shutter().Open();
    app.Step();
    EXPECT_TRUE(IsShut());
    Shoot("shutter-tall");
}

TEST_F(WaitPopups, TriggersFollowTheShutterAfterTheirDelays) {
    app.AddResource("Enter.animator",
                    "{parameters: {Enter: trigger}, states: {Off: {go: On if Enter}, On: {duration: 1}}}");
    // AtOnce has no shutter and fires from playOnAwake alone. The other two start their delays
    // when the hold is dropped, one counted in frames and the other in milliseconds.
    app.LoadScene(R"(
- {name: Overlays, template: Ui/Overlays.template}
- {name: AtOnce, Animator: &enter {controller: Enter.animator}, ShutterTrigger: {triggerLabel: Enter, playOnAwake: true}}
- {name: Frames, Animator: *enter, ShutterTrigger: {triggerLabel: Enter, shutter: Overlays/Shutter, method: Frame, delayFrame: 3}}
- {name: Time, Animator: *enter, ShutterTrigger: {triggerLabel: Enter, shutter: Overlays/Shutter, delay: 200}}
)");
    const auto entered = [&] {
        std::string names;
        for (const std::string name : {"AtOnce", "Frames", "Time"})
            if (app.Find<Animator>(name).CurrentState() == "On") names += name;
        return names;
    };
    Subscription hold = Shutter().OpenWhileHeld();
    Settle();
    hold = {};
    // The steps bracket the delays: after 2 frames the delay of 3 is not over, after 11 it is but
    // the 200 milliseconds are not, and after 13 both are.
    app.StepFrames(2);
    EXPECT_EQ(entered(), "AtOnce");
    app.StepFrames(9);
    EXPECT_EQ(entered(), "AtOnceFrames");
    app.StepFrames(2);
    EXPECT_EQ(entered(), "AtOnceFramesTime");
}

TEST_F(WaitPopups, ADownloadCountsUpOverTheShutterAndEachBackPressHasOneOwner) {
    auto& focus = app.Find<FocusHierarchyContext>("Overlays");
    int scenesPresses = 0;
    // Adds one only for a press that arrives while nothing in the overlays has the focus.
    const Subscription scene =
        PhysicalInpuDispatcher::GetBackTrigger().Subscribe([&] { scenesPresses += focus.IsEmpty(); });

    Shutter().Open();
    const Task<bool> download = Download().Open(work);
    // Read without a step: Open resets the counter and starts the work before it returns, which is
    // also why report can be called next.
    EXPECT_EQ(Percentage(), "0.0%");
    work->report(0.625f);
    Settle();
    EXPECT_EQ(Percentage(), "62.5%");
    Shoot("download");

    const Task<bool> question = app.Find<MessageDialogue>("Overlays/Question").Open("続けますか？");
    Settle();
    Back();
    EXPECT_FALSE(app.Await(question));
    Back();
    Settle();
    EXPECT_TRUE(download.IsPending());

    work->report(1);
    work->end->Complete(true);
    EXPECT_TRUE(app.Await(download));
    EXPECT_EQ(Percentage(), "100.0%");
    // The download has answered, but the shutter is still held, so this press is not the scene's
    // either.
    Back();
    EXPECT_EQ(scenesPresses, 0);

    Shutter().Close();
    Settle();
    Back();
    EXPECT_EQ(scenesPresses, 1);
}

TEST_F(WaitPopups, ADownloadThatFailsOrIsClosedAnswersFalseOnce) {
    std::vector<bool> answers;
    const Subscription listening =
        Download().OnEnd().Subscribe([&](bool answer) { answers.push_back(answer); });

    const Task<bool> closed = Download().Open(work);
    Settle();
    Download().Close();
    EXPECT_FALSE(app.Await(closed));
    Settle();

    work->failsAtOnce = true;
    // The work fails during Open, before the popup could show, so the result is there without a
    // step.
    EXPECT_FALSE(Download().Open(work).Result());
    Settle();
    EXPECT_THAT(answers, testing::ElementsAre(false, false));
    EXPECT_EQ(Focused(), "");
}

}  // namespace
}  // namespace Zentile
