/*
 * Follows tweens from start to kill, on a bare object with a rect. Logged makes a tween that
 * writes each value and callback into `log`, so the tests can compare the exact order of events.
 * The others read the animated property itself, and tasks from Finished show how a wait ends when
 * its tween completes, is killed, is cancelled or loses its owner.
 */
#include "engine/motion/Tween.h"

#include <gmock/gmock.h>

#include "engine/canvas/Group.h"
#include "engine/canvas/Rect.h"
#include "engine/motion/testing/UnevenSteps.h"

namespace Engine::Testing {
namespace {

using testing::ElementsAre;

class TweenTest : public testing::Test {
protected:
    Tween Logged(float seconds) {
        return Tween::Value(object, seconds,
                            [this](float part) { log.push_back(fmt::format("{:.2f}", part)); })
            .OnStart([this] { log.push_back("start"); })
            .OnComplete([this] { log.push_back("complete"); })
            .OnKill([this] { log.push_back("kill"); });
    }

    float X() const { return rect.AnchoredPosition().x; }

    TestApplication app;
    // Members are built in the order of their declaration, so the application exists before the
    // object, and the object before its rect.
    Object& object = Object::Create("Mover");
    Rect& rect = object.Add<Rect>();
    std::vector<std::string> log;
};

TEST_F(TweenTest, StepsToOneThenCompletesAndIsKilledEvenWithoutDuration) {
    const Task<> finished = Logged(0.2f).Finished();
    // A tween runs on although its object is inactive.
    object.SetActive(false);
    for (const double step : {0.05, 0.1}) app.Step(step);
    EXPECT_TRUE(finished.IsPending());
    app.Step(0.1);
    EXPECT_EQ(finished.Status(), TaskStatus::Done);
    // The steps reach 0.05, 0.15 and 0.25 of 0.2 seconds; the last is held at 1. Without duration,
    // the only value is 1.
    EXPECT_THAT(log, ElementsAre("start", "0.25", "0.75", "1.00", "complete", "kill"));

    log.clear();
    Logged(0);
    app.StepFrames(2);
    EXPECT_THAT(log, ElementsAre("start", "1.00", "complete", "kill"));
}

TEST_F(TweenTest, CancellingCompletesKillsAndThenFails) {
    const CancelSource source;
    const Task<> finished = Logged(1).Finished(source.Token());
    app.Step(0.1);
    // Cancelling needs no further step: the final value and both callbacks come at once, and only
    // the wait fails.
    source.Cancel();
    EXPECT_THAT(log, ElementsAre("start", "0.10", "1.00", "complete", "kill"));
    EXPECT_THROW(finished.Result(), Cancelled);
}

TEST_F(TweenTest, KillingLeavesTheValueAndEndsTheWait) {
    Group& group = object.Add<Group>();
    const Tween fade = Tween::Fade(group, 0, 0.2f, Ease::QuadraticIn);
    const Task<> finished = fade.Finished();
    app.Step(0.1);
    fade.Kill();
    // Restarting a killed tween has no effect. Alpha stays at 1 - 0.5^2 = 0.75.
    fade.Restart();
    app.StepFor(1);
    EXPECT_FLOAT_EQ(group.Alpha(), 0.75f);
    EXPECT_EQ(finished.Status(), TaskStatus::Done);
    EXPECT_EQ(fade.Finished().Status(), TaskStatus::Done);
}

TEST_F(TweenTest, EndsSilentlyWithItsOwnerEvenFromItsOwnStep) {
    const Census before = Census::Take();
    {
        Object& doomed = object.CreateChild("Doomed");
        const Tween tween = Tween::Value(doomed, 0, [&](float) { doomed.Destroy(); });
        // The callback holds a copy of its own tween, a cycle that must be broken when the owner
        // goes. The second census, taken after the locals are gone, would show anything left over.
        tween.OnComplete([&, tween] { log.push_back("complete"); });
        const Task<> finished = tween.Finished();
        app.StepFrames(2);
        EXPECT_EQ(finished.Status(), TaskStatus::Dropped);
        EXPECT_TRUE(log.empty());
    }
    EXPECT_EQ(Census::Take(), before);
}

TEST_F(TweenTest, AMarqueeLoopsWithoutDriftAndRewindsToItsDelay) {
    rect.SetAnchoredPosition({10, 5});
    const Tween marquee =
        Tween::Sequence(object).AppendWait(0.5f).Append(Tween::MoveX(rect, -90, 1)).AppendWait(0.25f).Loop();
    // One round lasts 0.5 + 1 + 0.25 = 1.75. After 1.6 it waits at -90, and after 2.0 it is 0.25
    // into the next delay, back at 10. In all 20 seconds make eleven rounds and 0.75, a quarter of
    // the move: 10 - 25 = -15.
    UnevenSteps steps(app, 1);
    steps.StepFor(1);
    EXPECT_EQ(X(), 10) << "a sequence is made paused";

    marquee.Play();
    steps.StepFor(1.6);
    EXPECT_EQ(X(), -90);
    steps.StepFor(0.15 + 0.25);
    EXPECT_EQ(X(), 10);
    steps.StepFor(10 * 1.75 + 0.5);
    EXPECT_NEAR(X(), -15, 0.01);

    marquee.Pause();
    steps.StepFor(1);
    EXPECT_NEAR(X(), -15, 0.01);
    marquee.Rewind();
    EXPECT_FALSE(marquee.IsPlaying());
    EXPECT_EQ(rect.AnchoredPosition(), (Vector2{10, 5}));
    marquee.Play();
    steps.StepFor(0.4);
    EXPECT_EQ(X(), 10);
}

TEST_F(TweenTest, APartOfASequenceStartsWhereTheOneBeforeItEnded) {
    const Tween there =
        Tween::Sequence(object).Append(Tween::MoveX(rect, 100, 0.05f)).Append(Tween::MoveX(rect, 0, 0.1f));
    there.Play();
    app.Step(0.1);
    // The second part must read its start only when its turn comes. Halfway from 100 to 0 is 50; a
    // start read at creation would give 0.
    EXPECT_NEAR(X(), 50, 1e-3);
    there.Rewind();
    EXPECT_EQ(X(), 0);
}

TEST_F(TweenTest, OneThatIsKeptCanBeRestarted) {
    const Tween kept = Logged(0).KeepAtEnd();
    app.StepFrames(2);
    kept.Play();
    app.Step();
    kept.Restart();
    app.Await(kept.Finished());
    // Playing a finished tween adds nothing. Restarting first sets the value back to 0, and a kept
    // tween is not killed.
    EXPECT_THAT(log, ElementsAre("start", "1.00", "complete", "0.00", "start", "1.00", "complete"));
}

}  // namespace
}  // namespace Engine::Testing
