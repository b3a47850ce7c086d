/*
 * Pins down the order of work inside a frame by letting callbacks and `Probe` objects write to one
 * shared log. Each test sets up its work first, then `LogOfOneFrame` empties the log, runs one
 * step and joins the entries, so the expected string reads as the course of `RunFrame`. A
 * deliberate change to that order has to be made in these strings too. The last test counts what
 * many scene changes leave behind.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/content/Registration.h"
#include "engine/content/SceneLoader.h"
#include "engine/controls/Button.h"
#include "engine/motion/Tween.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "engine/stream/TimeOperators.h"
#include "engine/task/Inbox.h"
#include "engine/task/Waits.h"
#include "engine/testing/Probe.h"
#include "engine/testing/SceneChurn.h"

namespace Engine {
namespace {

using Testing::Probe;

class Frames : public testing::Test {
protected:
    std::function<void()> Note(std::string text) {
        return [this, text] { log.push_back(text); };
    }

    /// Logs `step`, and makes there an object that is named after it.
    std::function<void()> MakeIn(std::string step) {
        // A new `Probe` logs its waking at once, in the middle of the step. Putting back the copy
        // drops those entries, so the object shows up only from its start on.
        return [this, step] {
            log.push_back(step);
            std::vector<std::string> before = log;
            Object::Create("of-" + step).Add<Probe>(log);
            log = std::move(before);
        };
    }

    void After(const Task<>& task, std::function<void()> action) {
        task.State()->WhenSettled(std::move(action));
    }

    std::string LogOfOneFrame() {
        log.clear();
        app.Step();
        return fmt::format("{}", fmt::join(log, " "));
    }

    // Must outlive `app`, whose probes and callbacks hold references to it, hence the place before
    // it.
    std::vector<std::string> log;
    Testing::TestApplication app;
};

TEST_F(Frames, EveryKindOfCallbackHasItsPlace) {
    app.AddResource("Flip.animator", "{parameters: {Go: bool}, states: {A: {go: B if Go}, B: }}");
    app.AddResource("Blink.timeline", "duration: 0.001");
    app.LoadScene(R"(
- {name: Canvas, Canvas: , children: [{name: Button, Image: , Button: }]}
- {name: Moving, Animator: {controller: Flip.animator}, TimelinePlayer: {timeline: Blink.timeline}})");
    // Gets the first frame of the loaded scene over with, so that its starts do not mix with the
    // frame under test.
    app.Step();

    // Set up against the order of the frame, so that none comes right by having been first.
    After(At(FramePoint::BeforeDraw).First(), Note("draw"));
    After(LastOfFrame(EveryFrame()).First(), Note("last"));
    After(app.Find<TimelinePlayer>("Moving").OnStopped().First(), Note("timeline"));
    app.Find<TimelinePlayer>("Moving").Play();
    After(app.Find<Animator>("Moving").OnEntered("B").First(), Note("animator"));
    app.Find<Animator>("Moving").SetBool("Go", true);
    Tween::Value(Process(), 0, [](float) {}).OnComplete(MakeIn("tween"));
    After(At(FramePoint::AfterUpdate).First(), Note("routes"));
    After(EveryFrame().First(), Note("stream"));
    After(NextFrame(), MakeIn("wait"));
    Object::Create("flow").Add<Probe>(log, Probe::Actions{}, kFlowStartOrder);
    Object::Create("view").Add<Probe>(log, Probe::Actions{{"start", MakeIn("start")}});
    Inbox::OfMainThread().Post(MakeIn("post"));
    After(SceneLoader::Unload("Absent"), Note("scenes"));
    After(At(FramePoint::AfterInput).First(), Note("touches"));
    After(app.Find<Button>("Canvas/Button").OnPointerDown().First(), MakeIn("press"));
    Hand().Press("Canvas/Button");
    After(At(FramePoint::AfterTime).First(), Note("time"));

    // Objects made up to the starts still start, update and end in this frame, even "of-start",
    // made while the starts run. "flow" was made before "view" but starts after it because of its
    // start order; updates go by creation.
    EXPECT_EQ(LogOfOneFrame(),
              "time press touches scenes post "
              "view.start start of-press.start of-post.start flow.start of-start.start "
              "flow.update view.update of-press.update of-post.update of-start.update wait stream routes "
              "tween animator timeline "
              "last flow.end view.end of-press.end of-post.end of-start.end draw");
    // The wait and the tween ran after the starts, so what they made has to wait a frame for its
    // own.
    EXPECT_THAT(LogOfOneFrame(), testing::StartsWith("of-wait.start of-tween.start flow.update"));
}

TEST_F(Frames, ALoadEndsTheOldSceneThenWakesThenCompletesThenStarts) {
    // The scene loader makes the component without arguments, so the log reaches it through a
    // static pointer, set anew on each run.
    static std::vector<std::string>* sharedLog;
    struct LoadedProbe : Probe {
        LoadedProbe() : Probe(*sharedLog) {}
    };
    static const Registration<LoadedProbe> registration;
    sharedLog = &log;
    app.AddResource("Next.scene", "[{name: a, LoadedProbe: , children: [{name: b, LoadedProbe: }]}]");
    Object::Create("old").Add<Probe>(log);
    // Loads run ahead of the starts. The old object therefore goes without ever having started,
    // and the new ones start in the same frame.
    After(SceneLoader::Load("Next"), Note("loaded"));
    EXPECT_EQ(
        LogOfOneFrame(),
        "old.off old.destroyed a.wake a.on b.wake b.on loaded a.start b.start a.update b.update a.end b.end");
}

TEST_F(Frames, TwoHundredSceneChangesAtEveryKindOfWaitLeaveNothingBehind) {
    const Census left = Testing::LeftBySceneChanges(app, 200);
    EXPECT_EQ(std::tuple(left.objects, left.tasks, left.subscriptions, left.assets), std::tuple(0, 0, 0, 0));
}

}  // namespace
}  // namespace Engine
