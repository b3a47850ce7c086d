/*
 * Plays small timelines in a test scene to check loops, pauses, jumps, seeks, waits and button
 * commands together. `Load` builds the scene anew and records the signals and seeks of the object
 * `Own`, which the cases then compare. Many cases run both alone and nested in a parent, and
 * several use uneven frame lengths, since edges are rarely hit exactly.
 */
#include <gmock/gmock.h>

#include "core/timeline/TimelinePlayControlExtension.h"
#include "engine/motion/testing/UnevenSteps.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using namespace TimelinePlayControlExtension;
using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class TimelineControlTest : public testing::Test {
protected:
    /// `own` is steered by itself, or through a parent in whose control clip it lies from 5 s to 9 s.
    void Load(std::string_view own, bool isNested = false, std::string_view more = "") {
        // The number keeps resource names apart when one test loads several times.
        app.AddResource(fmt::format("Own{}.timeline", ++_loads), own);
        app.AddResource(fmt::format("Parent{}.timeline", _loads),
                        "duration: 20\ntracks: [clips: {5 to 9: {ControlClip: {source: child}}}]");
        app.LoadScene(fmt::format(R"(
- {{name: Parent, TimelinePlayer: {{timeline: Parent{0}.timeline, bindings: {{child: Own}}}}}}
- {{name: Canvas, Canvas: , children: [{{name: Button, Image: , Button: }}]}}
- name: Own
  TimelinePlayer: {{timeline: Own{0}.timeline}}
  ControlPropagator: {{parentDirector: {1}}}
  PlayableControlDispatcher:
  {2}
)",
                                  _loads, isNested ? "Parent" : "~", more));
        parent = app.Find<TimelinePlayer>("Parent");
        control = app.Find<ControlPropagator>("Own");
        // Puts the parent at the start of the control clip, so that the nested timeline begins at
        // its own 0.
        if (isNested) parent->SetTime(5);
        // Drops what an earlier `Load` in the same test has recorded.
        signals.clear();
        seeks.clear();
        control->OnNotified().Subscribe(*control,
                                        [this](const std::string& name) { signals.push_back(name); });
        control->OnSeeked().Subscribe(*control, [this](double time) { seeks.push_back(time); });
    }

    bool IsPlaying() const { return control->Director()->IsPlaying(); }

    TestApplication app;
    Ref<TimelinePlayer> parent;
    Ref<ControlPropagator> control;
    std::vector<std::string> signals;
    std::vector<double> seeks;

private:
    int _loads = 0;
};

// The loop ends where its timeline ends, and the control clip around it too.
constexpr std::string_view kLoop =
    "markers: {3.7: Lap, 4: Out}\ntracks: [clips: {3.7 to 4: {LoopClip: {count: 1}}}]";

TEST_F(TimelineControlTest, ALoopReturnsEveryTimeUntilASeekLeavesIt) {
    for (unsigned seed = 0; seed < 8; ++seed) {
        // Odd seeds run nested, even ones alone.
        Load(kLoop, seed % 2 == 1);
        UnevenSteps steps(app, seed);
        control->Play();
        steps.StepFor(3.9);
        // The frame limit ends the test should the loop stop seeking.
        for (int frame = 0; frame < 1000 && seeks.size() < 20; ++frame) {
            steps.Step();
            ASSERT_TRUE(IsPlaying());
            ASSERT_THAT(control->Time(), AllOf(testing::Ge(3.7), testing::Lt(4)));
        }
        EXPECT_THAT(seeks, AllOf(SizeIs(20), Each(3.7)));
        // Lap lies at the loop's start: it sounds once on the way in and once after each of the
        // first 19 seeks. The twentieth seek ends the stepping before its own Lap.
        EXPECT_THAT(signals, AllOf(SizeIs(20), Each("Lap")));
    }

    Load(kLoop);
    // Starts inside the loop but behind Lap at 3.7, so only Out is signalled. Out lies at 4, where
    // the timeline ends, and playback stops there.
    control->SetTime(3.8);
    control->Play();
    app.Step();
    ASSERT_TRUE(Seek(control, "Out"));
    app.Step();
    EXPECT_THAT(signals, ElementsAre("Out"));
    EXPECT_FALSE(IsPlaying());
}

TEST_F(TimelineControlTest, PausingOrStoppingInsideALoopDoesNotLoop) {
    Load(kLoop);
    control->SetTime(3.98);
    control->Play();
    app.Step();
    control->Pause();
    app.StepFor(1);
    EXPECT_NEAR(control->Time(), 3.98 + TestApplication::kFrame, 1e-6);
    control->Play();
    control->Stop();
    // The one entry is the test's own seek; a loop would have added 3.7.
    EXPECT_THAT(seeks, ElementsAre(3.98));
}

TEST_F(TimelineControlTest, APauseClipPausesOnceInTheFrameThatCrossesItsEdge) {
    for (unsigned seed = 0; seed < 8; ++seed) {
        const bool isNested = seed % 2 == 1;
        Load(
            "duration: 4\ntracks: [clips: {0.5 to 1: {PauseClip: {mode: Start}}, 1.5 to 2: {PauseClip: "
            "{mode: End}}}]",
            isNested);
        UnevenSteps steps(app, seed);
        // The first run stops at 0.5. The second crosses 1 and 1.5, the edges that are not
        // configured, and stops at 2.
        for (const double edge : {0.5, 2.0}) {
            control->Play();
            steps.StepFor(2);
            // When nested, the parent must pause as well, or it would carry the child on.
            EXPECT_FALSE(IsPlaying() || parent->IsPlaying());
            // The pause comes in the frame that crosses the edge, so the playhead may overshoot by
            // part of a frame.
            EXPECT_THAT(control->Time(), AllOf(testing::Ge(edge), testing::Lt(edge + 0.07)));
        }
        // Playing on from just behind the edge must not pause there again.
        control->Play();
        steps.StepFor(1);
        EXPECT_TRUE(IsPlaying());
    }
}

TEST_F(TimelineControlTest, ASeekOverOrOntoAnEndDoesNotPause) {
    // Exactly on the clip's end, just behind it, and far behind it.
    for (const double target : {2.0, 2.001, 3.0}) {
        Load("duration: 4\ntracks: [clips: {1 to 2: {PauseClip: {mode: End}}}]");
        control->SetTime(1.9);
        control->Play();
        app.Step();
        control->SetTime(target);
        app.StepFrames(2);
        EXPECT_TRUE(IsPlaying()) << target;
    }
}

TEST_F(TimelineControlTest, ANestedSeekLandsAtTheClipsStartPlusItsTime) {
    Load("markers: {0.05: Before, 0.1: Target, 0.3: Next}", true);
    parent->SetTime(7);
    // The offset is the clip's start, not the parent's playhead at 7.
    EXPECT_EQ(control->Offset(), 5);
    for (const auto target : {"Next", "Target"}) {
        ASSERT_TRUE(Seek(control, target));
        control->Play();
        app.Step();
        control->Pause();
    }
    // The clip's start at 5 plus Target at 0.1, and the one frame played after the seek.
    EXPECT_NEAR(parent->Time(), 5.1 + TestApplication::kFrame, 1e-6);
    // Seeks are reported in the child's own time, not the parent's.
    EXPECT_THAT(seeks, ElementsAre(0.3, 0.1));
    EXPECT_THAT(signals, ElementsAre("Next", "Target"));

    parent->SetTime(12);
    control->SetTime(2);
    EXPECT_EQ(parent->Time(), 2) << "outside every clip there is no offset";
}

TEST_F(TimelineControlTest, SignalsBeforeASeekAreDropped) {
    Load("markers: {8: Earlier, 10: Target}");
    control->SetTime(10);
    // Hands the markers over directly, without playback, so only the reference time of 10 decides:
    // 8 is dropped and 10 passes.
    for (const auto name : {"Earlier", "Target"}) control->OnNotify(*GetSignal(control->Director(), name));
    EXPECT_THAT(signals, ElementsAre("Target"));

    // Stopping and playing renew the reference, so the signal at 8 counts again in the next run.
    control->Stop();
    control->Play();
    app.StepFor(10.1);
    EXPECT_THAT(signals, ElementsAre("Target", "Earlier", "Target"));
}

TEST_F(TimelineControlTest, SeekSearchesWhereItIsTold) {
    Load("markers: {1: Own}\ntracks: [markers: {2: OnTrack}, markers: {0.5: OnTrack}]");
    EXPECT_FALSE(Seek(control, "OnTrack", TargetTimelineTrack::MarkerTrack));
    // Names are case-sensitive, an empty one finds nothing, and a null propagator gives false.
    EXPECT_FALSE(Seek(control, "own") || Seek(control, "") || Seek(nullptr, "Own"));
    EXPECT_TRUE(Seek(control, "OnTrack") && Seek(control, "Own") &&
                Seek(control, "Own", TargetTimelineTrack::MarkerTrack));
    // The first track's signal at 2 is chosen over the earlier one at 0.5 on the second track.
    EXPECT_THAT(seeks, ElementsAre(2, 1, 1));
}

TEST_F(TimelineControlTest, WaitUntilEndsAtItsSignalOrAtOnceWhenNothingPlays) {
    Load("markers: {0.5: Other, 1: TP-End}", true);
    // Nothing plays yet, so the task is finished as soon as it is returned.
    EXPECT_FALSE(WaitUntil(control, "TP-End").IsPending());
    EXPECT_FALSE(WaitUntil(nullptr, "TP-End").IsPending());

    control->Play();
    const CancelSource source;
    const Task<> end = WaitUntil(control, "TP-End"), cancelled = WaitUntil(control, "TP-End", source.Token());
    // Passes Other at 0.5 but not TP-End at 1, so the wait that is not cancelled must still be
    // pending.
    app.StepFor(0.9);
    source.Cancel();
    EXPECT_THROW(cancelled.Result(), Cancelled);
    EXPECT_TRUE(end.IsPending());
    app.StepFor(0.2);
    EXPECT_EQ(end.Status(), TaskStatus::Done);
}

TEST_F(TimelineControlTest, AJumpMarkerJumpsOnlyWhileItsDispatcherIsEnabled) {
    // The jump to Nowhere changes nothing and playback runs on to 0.5. From there the jump leads
    // to Far at 3, which one second of plain playback would not reach, and passes over Near, only
    // 0.001 s later.
    constexpr std::string_view kJumps = R"(
markers:
  0.2: {JumpMarker: {targetMarkerName: Nowhere}}
  0.5: {JumpMarker: {targetMarkerName: Far}}
  0.501: Near
  3: Far
)";
    for (const bool isNested : {false, true}) {
        Load(kJumps, isNested);
        control->Play();
        UnevenSteps(app, 5).StepFor(1);
        EXPECT_THAT(signals, ElementsAre("Far"));
    }

    Load(kJumps);
    // Relies on the dispatcher being the last component in the scene text; one added behind it
    // would be switched off instead.
    control->GetObject().Components().back()->SetEnabled(false);
    control->Play();
    app.StepFor(1);
    EXPECT_THAT(signals, ElementsAre("Near"));
    EXPECT_THAT(seeks, IsEmpty());
}

TEST_F(TimelineControlTest, AButtonSteers) {
    const struct {
        std::string_view command;
        bool playsBefore, playsAfter, hasMoved;
    } cases[] = {
        {"command: Play", false, true, false},
        {"command: Pause, parameter: Far", true, false, false},
        {"command: GoToAndPlay, parameter: Far", false, true, true},
        {"command: GoToAndPause, parameter: Far", true, false, true},
        {"command: GoToAndPlay, parameter: Nowhere", false, false, false},
    };
    for (const auto& [command, playsBefore, playsAfter, hasMoved] : cases) {
        Load("duration: 9\nmarkers: {3: Far}", false,
             fmt::format("ButtonPlayableTrigger: {{button: Canvas/Button, command: {{{}}}}}", command));
        if (playsBefore) control->Play();
        app.Tap("Canvas/Button");
        EXPECT_EQ(IsPlaying(), playsAfter) << command;
        EXPECT_EQ(control->Time() >= 3, hasMoved) << command;
    }
}

}  // namespace
}  // namespace Zentile
