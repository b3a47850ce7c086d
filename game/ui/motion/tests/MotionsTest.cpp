/*
 * Plays the motion components and their templates in a test application, then checks animator
 * states, focus, labels and recorded emissions. The fixture loads a shared specimen before each
 * test, and tests that need other objects load a scene of their own after adding the resources it
 * names. Many checks stand just before and just after the moment at which something is due, so
 * changing a template's timing can fail them.
 */
#include <gmock/gmock.h>

#include "engine/canvas/Group.h"
#include "engine/motion/Particles.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "ui/effect/EffectSwitch.h"
#include "ui/effect/ShowReset.h"
#include "ui/effect/VisibleStatusControl.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/motion/AnimationBeatScaler.h"
#include "ui/motion/PlayableDirectorExtension.h"
#include "ui/motion/SubanimationController.h"
#include "ui/motion/TimerTrigger.h"
#include "ui/motion/TransformTracker.h"
#include "ui/testing/Recorder.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;

// The banner gets its focus from `Flow`; without that link the focus and back key checks would
// have nothing to look at.
constexpr std::string_view kSpecimen = R"(
- name: Flow
  FocusHierarchyContext:
- name: Canvas
  Canvas:
  Image: {sprite: Ui/Background.png}
  children:
    - {name: Countdown, template: Ui/Motion/Countdown.template, Rect: {bottom: 400}}
    - {name: Spotlight, template: Ui/Motion/Spotlight.template, TransformTracker: {targetTransform: Canvas/Countdown/Next}}
    - name: Banner
      template: Ui/Motion/Banner.template
      AnimationSequenceController: {focusHierarchy: Flow}
      set: {Band/Title: {Text: {text: 新曲解禁}}}
)";

class Motions : public testing::Test, protected Zentile::Testing::Recorder {
protected:
    Motions() { Load(kSpecimen); }

    void Load(std::string_view scene) {
        app.LoadScene(scene);
        // `TrackersStayOnAndPointAtTheirTarget` reads its results straight after a load, so the
        // trackers must have updated within these frames.
        app.StepFrames(2);
    }

    AnimationSequenceController& Banner() { return app.Find<AnimationSequenceController>("Canvas/Banner"); }
    FocusHierarchyContext& Focus() { return app.Find<FocusHierarchyContext>("Flow"); }
    std::string Seconds() { return *app.Find<TextInjectContainer>("Canvas/Countdown/Time").Get("time"); }

    TestApplication app;
};

// The banner's sequence lasts about 2 seconds: it is still pending at 1.9 and over at 2.1.
TEST_F(Motions, ASequenceHoldsTheFocusUntilItsEndAndIsNotStartedTwice) {
    const auto& begins = Record(Banner().OnBegin());
    const Task<> first = Banner().Execute();
    app.StepFor(1);
    // Asks again at 1 second. A restart would keep the sequence playing well past 2.1 seconds,
    // whereas joining the first run lets both tasks end with it, after a single begin.
    const Task<> second = Banner().Execute();
    app.StepFor(0.9);
    EXPECT_TRUE(first.IsPending());
    EXPECT_EQ(Focus().Focused().Get(), &Banner().GetObject());

    app.StepFor(0.2);
    EXPECT_FALSE(first.IsPending() || second.IsPending() || Banner().IsPlaying());
    EXPECT_TRUE(Focus().IsEmpty());
    EXPECT_EQ(begins.size(), 1);
}

TEST_F(Motions, ATapSkipsASequenceAndSoDoesTheBackKeyWhileItHasTheFocus) {
    const Task<> tapped = Banner().Execute();
    app.StepFor(0.3);
    app.Tap("Canvas/Banner");
    // Only 0.3 of about 2 seconds have been played, so the end must come from the tap.
    EXPECT_FALSE(tapped.IsPending());

    const Task<> again = Banner().Execute();
    const Ref<Object> other = Object::Create("Other");
    // `Other` now lies above the banner and takes the focus, so the first back key must leave the
    // sequence alone. Once it is removed the focus falls back to the banner, and the same key
    // skips it.
    Focus().Push(other);
    app.StepFor(0.3);
    app.Play(Hand().Back());
    EXPECT_TRUE(again.IsPending());

    Focus().Remove(other);
    app.Step();
    app.Play(Hand().Back());
    EXPECT_FALSE(again.IsPending());
}

TEST_F(Motions, ASequenceWithoutAnAnimatorEndsAtOnceAndLeavesTheFocusAlone) {
    // Without an animator the play flag cannot be raised, so `Play` returns before it pushes the
    // focus. A push here would stay for good, since no end state would be entered to remove it.
    Load("- {name: Flow, FocusHierarchyContext: , AnimationSequenceController: {focusHierarchy: .}}");
    EXPECT_FALSE(app.Find<AnimationSequenceController>("Flow").Execute().IsPending());
    app.Step();
    EXPECT_TRUE(Focus().IsEmpty());
}

TEST_F(Motions, AParentWaitsForItsChildOrCutsItShort) {
    // The states take each way through `Activate`: no child named `Nobody`, so `Next` fires at
    // once; a child that plays to its end; and a child that is cut short when `Skip` leaves the
    // state. `Done` goes on to `Missing` at `Next`, so a trigger wrongly fired after the cut would
    // show as another state.
    app.AddResource("Parent.animator", R"(
parameters: {Next: trigger, Skip: trigger}
states:
  Missing: {call: {0: Activate Nobody}, go: Waits if Next}
  Waits: {call: {0: Activate Child}, go: Skippable if Next}
  Skippable: {duration: 0.1, call: {0.1: Activate Child}, go: Done if Skip}
  Done: {go: Missing if Next}
)");
    // The child's own button and image are off, so that a tap reaches the parent's button instead
    // of skipping the banner directly.
    Load(R"(
- name: Parent
  Canvas:
  Image:
  Button:
  Animator: {controller: Parent.animator}
  SubanimationController:
  AnimationButtonTrigger: {triggerButton: ., stateLabel: Skippable, triggerLabel: Skip}
  children:
    - {name: Child, template: Ui/Motion/Banner.template, Group: {enabled: false}, Image: {enabled: false}, Button: {enabled: false}}
)");
    const auto& parent = app.Find<Animator>("Parent");
    const auto& child = app.Find<AnimationSequenceController>("Parent/Child");
    // The animator is not in `Skippable` yet, so the button trigger has to ignore this tap.
    app.Tap("Parent");
    app.StepFor(1.5);
    EXPECT_EQ(parent.CurrentState(), "Waits");
    // At 2.5 seconds the first run, of about 2, is over and the second, begun 0.1 seconds into
    // `Skippable`, is still going.
    app.StepFor(1);
    EXPECT_EQ(parent.CurrentState(), "Skippable");
    EXPECT_TRUE(child.IsPlaying());

    app.Tap("Parent");
    // Two frames are far too few for the sequence to end by itself, so the child was stopped.
    app.StepFrames(2);
    EXPECT_EQ(parent.CurrentState(), "Done");
    EXPECT_FALSE(child.IsPlaying());
}

TEST_F(Motions, ACountdownReportsOnceWhetherItIsSkippedOrRunsOut) {
    auto& timer = app.Find<TimerTrigger>("Canvas/Countdown");
    const auto& reports = Record(timer.OnTriggerNext());

    timer.Reset(3, true);
    app.StepFor(0.4);
    // 2.6 seconds are left, which the label rounds to 3.
    EXPECT_EQ(Seconds(), "3");
    // The second tap finds the countdown already skipped and must not report again. The label
    // still counts, and reaches 0 below.
    app.Play(Hand().Tap("Canvas/Countdown/Next").Wait(0.3).Tap("Canvas/Countdown/Next"));
    EXPECT_EQ(Seconds(), "2");
    app.StepFor(3);
    EXPECT_EQ(Seconds(), "0");
    EXPECT_THAT(reports, ElementsAre(true));

    timer.Reset(1, false);
    // This countdown cannot be skipped, so the tap has no effect and the report is the false of
    // running out.
    app.Tap("Canvas/Countdown/Next");
    app.StepFor(2);
    EXPECT_THAT(reports, ElementsAre(true, false));
}

TEST_F(Motions, TimelineWaitsEndAtTheirOwnEvent) {
    using namespace PlayableDirectorExtension;
    app.AddResource("Short.timeline", "duration: 1");
    Load("- {name: Player, TimelinePlayer: {timeline: Short.timeline}}");
    auto& player = app.Find<TimelinePlayer>("Player");
    const CancelSource cancel;
    const Task<> stopped = WaitUntilStopped(player);
    const Task<> paused = WaitUntilPaused(player);
    // Waits for the same event as `stopped`, to show that cancelling one wait leaves the other
    // pending.
    const Task<> cancelled = WaitUntilStopped(player, cancel.Token());

    player.Play();
    player.Pause();
    cancel.Cancel();
    EXPECT_FALSE(paused.IsPending());
    EXPECT_TRUE(stopped.IsPending());
    EXPECT_THROW(cancelled.Result(), Cancelled);

    player.Play();
    app.StepFor(1.1);
    EXPECT_FALSE(stopped.IsPending());
    EXPECT_FALSE(WaitUntilPaused(nullptr).IsPending());
}

TEST_F(Motions, SwitchesDriveTheirAnimatorsOrTheirObjects) {
    // Alpha climbs from 0 to 1 in one second, so it tells the position in the animation. A beat of
    // 0.25 still reads 0.25 after a whole second, so time does not move it, while half a second
    // after a reset it reads about 0.5.
    app.AddResource("Ramp.animator", R"(
parameters: {Reset: trigger}
go: Ramp if Reset
states: {Ramp: {animate: {Group.alpha: {0: 0, 1: 1}}}}
)");
    Load(R"(
- {name: Plain, VisibleStatusControl: }
- {name: Fading, Group: , Animator: {controller: Ui/Motion/Appear.animator}, VisibleStatusControl: , EffectSwitch: }
- {name: Beat, Group: , Animator: {controller: Ramp.animator}, AnimationBeatScaler: }
- {name: Show, Group: , Animator: {controller: Ramp.animator}, ShowReset: }
)");
    app.Find<VisibleStatusControl>("Plain").SetVisible(false);
    app.Find<VisibleStatusControl>("Fading").SetVisible(true);
    app.Find<AnimationBeatScaler>("Beat").SetBeat(0.25f);
    app.StepFor(1);
    EXPECT_FALSE(Scenes::FindObject("Plain")->IsActive());
    EXPECT_EQ(app.Find<Group>("Fading").Alpha(), 1);
    EXPECT_EQ(app.Find<Group>("Beat").Alpha(), 0.25f);

    app.Find<EffectSwitch>("Fading").SetActive(false);
    app.Find<ShowReset>("Show").Reset();
    app.StepFor(0.5);
    EXPECT_EQ(app.Find<Group>("Fading").Alpha(), 0);
    EXPECT_NEAR(app.Find<Group>("Show").Alpha(), 0.5, 0.05);
}

TEST_F(Motions, AnObjectOfOneModeComesBackWithThatMode) {
    Load(R"(
- {name: Holder, ActivityModeHolder: }
- {name: Plus, ObjectActivityModeSwitch: {modeHolder: Holder, mode: Plus}}
)");
    auto& holder = app.Find<ActivityModeHolder>("Holder");
    const auto& modes = Record(holder.OnChangeMode());
    EXPECT_FALSE(Scenes::FindObject("Plus")->IsActive());
    holder.SetCurrentMode(ActivityMode::Plus);
    // Setting the mode that already holds is announced too, hence two records for two calls.
    holder.SetCurrentMode(ActivityMode::Plus);
    EXPECT_TRUE(Scenes::FindObject("Plus")->IsActive());
    EXPECT_EQ(modes.size(), 2);
}

TEST_F(Motions, TrackersStayOnAndPointAtTheirTarget) {
    Load(R"(
- name: Canvas
  Canvas:
  children:
    - {name: Target, Rect: {left: 800, bottom: 900, size: [200, 120], pivot: Center}}
    - name: Follower
      Rect: {size: 10}
      TransformTracker: {targetTransform: ../Target, anchor: [1, 0.25], syncHeight: true, padding: [4, 6]}
    - {name: Arrow, Rect: {size: 10}, TargetDirectionTracker: {target: ../Target}}
)");
    // The target spans 800 to 1000 across and 900 to 1020 upwards. Its right edge, a quarter of
    // the way down, is (1000, 1020 - 30).
    EXPECT_EQ(app.Find<Rect>("Canvas/Follower").WorldPosition(), (Vector2{1000, 990}));
    // Only the height is synced: 120 plus 6 of padding. The width keeps its 10, and the padding of
    // 4 goes unused.
    EXPECT_EQ(app.Find<Rect>("Canvas/Follower").Size(), (Vector2{10, 126}));
    // The target lies straight to the right, at 0 degrees, less the default offset of 90.
    EXPECT_NEAR(app.Find<Rect>("Canvas/Arrow").WorldRotation(), -90, 0.01);
}

TEST_F(Motions, Sheet) {
    app.Find<TimerTrigger>("Canvas/Countdown").Reset(10, true);
    app.StepFor(1.5);
    Picture::Take().Save("ui/countdown");

    const auto& sparks = app.Find<Particles>("Canvas/Banner/Band/Sparks");
    // A taller screen and a much longer title put the banner's layout under strain for the
    // picture.
    app.Inject(ResizeEvent{{1080, 2400}});
    app.Find<Text>("Canvas/Banner/Band/Title").SetText("すべての難易度が遊べるようになりました");
    Banner().Play();
    app.StepFor(0.6);
    EXPECT_TRUE(sparks.IsPlaying());
    Picture::Take().Save("ui/banner");
    // By 1.4 seconds the sparks have stopped, ahead of the banner's own end.
    app.StepFor(0.8);
    EXPECT_TRUE(sparks.IsStopped());
}

}  // namespace
}  // namespace Zentile
