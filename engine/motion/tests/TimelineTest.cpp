/*
 * Plays timelines in a scene of two players, A and B, where A can drive B through a control clip.
 * Signals and clip callbacks write into the one list of notes on A's dial, so a test can compare
 * the order of events across both players. Notes returns that list and empties it, and the dial's
 * count and level show what clips and curves have set.
 */
#include <gmock/gmock.h>

#include "engine/motion/testing/Dial.h"
#include "engine/motion/testing/UnevenSteps.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/testing/TestSounds.h"

namespace Engine::Testing {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Notes each signal on the dial of the first root, and seeks its own player at "Skip".
struct Listener final : Component, MarkerReceiver {
    // The note is written before the signal is obeyed, so it is there even if the receiver then
    // seeks, pauses or destroys its own player. Destroying comes last, with nothing of the
    // component used after it.
    void OnNotify(const TimelineMarker& marker) override {
        const std::string& name = dynamic_cast<const SignalEmitter&>(marker).SignalName();
        Scenes::FindObject("A")->Get<Dial>()->notes.push_back(GetObject().Name() + ":" + name);
        if (name == "Skip") GetObject().Get<TimelinePlayer>()->SetTime(3);
        if (name == "Pause") GetObject().Get<TimelinePlayer>()->Pause();
        if (name == "Destroy") GetObject().Destroy();
    }
};
const Registration<Listener> listenerRegistration;

/// Counts a dial up to 1000, as a score is counted.
struct CountUp final : TimelineClip {
    struct Behaviour final : ClipBehaviour {
        Ref<Dial> dial;

        void Started(const ClipTime&) override { dial->notes.push_back("started"); }
        void Frame(const ClipTime& time) override {
            // Adding 0.5 rounds to the nearest number, as the cast alone would cut off.
            dial->count = static_cast<int>(time.Progress() * 1000 + 0.5);
        }
        void Stopped(const ClipTime& time) override {
            dial->notes.push_back("stopped");
            // The last frame need not fall on the clip's end, so the final value is set here. A
            // clip stopped earlier keeps the count of its last frame.
            if (time.HasRunToEnd()) dial->count = 1000;
        }
    };

    Binding dial;

    void Describe(Fields& fields) override { fields.Optional("dial", dial); }
    std::unique_ptr<ClipBehaviour> CreateBehaviour(TimelinePlayer& player) const override {
        auto behaviour = std::make_unique<Behaviour>();
        // The key is resolved once, when the behaviour is made, so the callbacks can use the dial
        // directly.
        behaviour->dial = player.Resolve<Dial>(dial);
        return behaviour;
    }
};
const Registration<CountUp> countUpRegistration;

class TimelineTest : public testing::Test {
protected:
    void Load(std::string_view timeline, std::string_view childTimeline = "duration: 1") {
        // The counter is raised here and reused below, so both files and the scene share one
        // number and each load within a test has new names.
        app.AddResource(fmt::format("A{}.timeline", ++_loads), timeline);
        app.AddResource(fmt::format("B{}.timeline", _loads), childTimeline);
        app.LoadScene(fmt::format(R"(
- name: A
  Dial:
  Listener:
  TimelinePlayer: {{timeline: A{0}.timeline, bindings: {{own: A, child: B, nothing: ~}}}}
  children: [name: Flag]
- {{name: B, Dial: , Listener: , TimelinePlayer: {{timeline: B{0}.timeline}}}}
)",
                                  _loads));
        player = app.Find<TimelinePlayer>("A");
        child = app.Find<TimelinePlayer>("B");
        dial = app.Find<Dial>("A");
        // Only A reports its end. The callback reads `dial` when it is called, so it writes to the
        // dial of the current scene.
        player->OnStopped().Subscribe(*player, [this] { dial->notes.push_back("end"); });
    }

    std::vector<std::string> Notes() { return std::exchange(dial->notes, {}); }

    TestApplication app;
    Ref<TimelinePlayer> player, child;
    Ref<Dial> dial;

private:
    int _loads = 0;
};

// The control clip starts at 0.4, which puts B's markers at 0.4, 0.515 and 0.9 on A's clock:
// Between falls after the count has stopped at 0.51 and before Late at 0.52. The count lasts only
// 0.005, so a frame may hold all of it and must still start and stop it once.
TEST_F(TimelineTest, EverythingHappensOnceAndInTimeOrderAtAnyFrameRate) {
    for (unsigned seed = 0; seed < 10; ++seed) {
        Load(R"(
markers: {0: First, 1: Last}
tracks:
  - markers: {0.52: Late, 0.5: [Early, Twin]}
  - clips: {0.505 to 0.51: {CountUp: {dial: own}}, 0.4 to 0.9: {ControlClip: {source: child}}}
  - animate: {Dial.level: {0: 0, 1: 10}}
)",
             "markers: {0: In, 0.115: Between, 0.5: Out}");
        player->Play();
        EXPECT_TRUE(player->IsPlaying());
        UnevenSteps(app, seed).StepFor(1.2);
        EXPECT_THAT(Notes(), ElementsAre("A:First", "B:In", "A:Early", "A:Twin", "started", "stopped",
                                         "B:Between", "A:Late", "B:Out", "A:Last", "end"));
        EXPECT_EQ(dial->count, 1000);
        EXPECT_EQ(dial->level, 10) << "the last picture stays";
        EXPECT_FALSE(player->IsPlaying() || child->IsPlaying());
    }
}

TEST_F(TimelineTest, ASeekEndsTheStepAndAMarkerAtItsTargetIsNotified) {
    Load("markers: {0.01: Skip, 0.02: Skipped, 2.99: Before, 3: Target}\nduration: 4");
    player->Play();
    app.Step(0.05);
    EXPECT_EQ(player->Time(), 3);
    app.Step(0.05);
    EXPECT_THAT(Notes(), ElementsAre("A:Skip", "A:Target"));
    // The rest of the first step is dropped at the seek, so only the second one counts. Its length
    // passes through a float, hence the cast for an exact comparison.
    EXPECT_EQ(player->Time(), 3 + static_cast<double>(0.05f));
}

TEST_F(TimelineTest, APauseNeitherLosesNorRepeatsAMarker) {
    // 0.0625 is exact in binary, so Passed lies right at the end of the step. It is still notified
    // although the pause came earlier in that step, and playing on does not repeat it.
    Load("markers: {0.01: Pause, 0.0625: Passed, 0.1: Later}\nduration: 1");
    player->Play();
    app.Step(0.0625);
    app.StepFor(1);
    EXPECT_THAT(Notes(), ElementsAre("A:Pause", "A:Passed"));
    player->Play();
    app.Step(0.05);
    EXPECT_THAT(Notes(), ElementsAre("A:Later"));
}

TEST_F(TimelineTest, AClipStoppedMidwayKeepsItsValues) {
    Load("tracks: [clips: {1 to 3: {CountUp: {dial: own}}}]");
    player->Play();
    UnevenSteps(app, 3).StepFor(1.5);
    player->Pause();
    app.StepFor(1);
    // 0.5 of the clip's 2 seconds have passed, a quarter of 1000. Pausing stops the behaviour and
    // playing on starts it again, which explains the two pairs of notes below.
    EXPECT_EQ(dial->count, 250);

    player->Play();
    UnevenSteps(app, 4).StepFor(0.5);
    player->Stop();
    app.StepFor(2);
    EXPECT_EQ(dial->count, 500);
    EXPECT_EQ(player->Time(), 0);
    EXPECT_THAT(Notes(), ElementsAre("started", "stopped", "started", "stopped", "end"));
}

TEST_F(TimelineTest, ThePictureFollowsASeekAtOnceInNestedTimelinesToo) {
    Load(R"(
tracks:
  - clips: {1 to 2: {ControlClip: {source: child}}, 5 to 6: {ControlClip: {source: child}}}
  - animate: {Flag/active: {0: false, 3: true}}
  - {target: child, animate: {Dial.count: {0: 0, 6: 60}}}
  - {target: nothing, animate: {Dial.count: 1}}
)",
         "tracks: [animate: {Dial.level: {0: 0, 1: 100}}]");
    const Dial& nested = app.Find<Dial>("B");
    // The times jump both ways. 5.25 lies 0.25 into the second clip, 0.5 comes before the first
    // one, and 4 lies between them, where the child keeps the end of the clip before.
    const std::pair<double, float> cases[] = {{5.25, 25}, {0.5, 0}, {4, 100}, {1.5, 50}};
    for (const auto& [time, level] : cases) {
        player->SetTime(time);
        EXPECT_EQ(nested.level, level) << time;
        EXPECT_EQ(nested.count, std::lround(time * 10));
        EXPECT_EQ(Scenes::FindObject("A/Flag")->IsActive(), time >= 3);
    }

    EXPECT_FALSE(child->IsPlaying());
    player->Play();
    EXPECT_TRUE(child->IsPlaying());
    app.Step(0.1);
    // From 1.5 the parent moves to 1.6, which is 0.6 in the child. Advancing by itself too, the
    // child would be at 0.7 and show 70.
    EXPECT_FLOAT_EQ(nested.level, 60) << "the child must not advance by itself as well";
    player->Pause();
    EXPECT_FALSE(child->IsPlaying());
}

TEST_F(TimelineTest, ASoundIsHeardOnlyFromItsClipsStartToItsEnd) {
    app.AddResource("Hum.ogg", AsText(EncodeVorbis(Tone(2))));
    app.AddResource("Hum.timeline",
                    "tracks: [clips: {0.5 to 1: {PlaySound: {source: own, sound: Hum.ogg}}}]");
    app.LoadScene("- {name: A, SoundSource: , TimelinePlayer: {timeline: Hum.timeline, bindings: {own: .}}}");
    player = app.Find<TimelinePlayer>("A");
    player->Play();
    // The checks fall at 0.4, 0.8 and 1.2, before, inside and after the clip.
    for (const bool isHeard : {false, true, false}) {
        app.StepFor(0.4);
        EXPECT_EQ(app.Find<SoundSource>("A").IsPlaying(), isHeard);
    }
    // Entering the clip midway does not start its sound.
    player->SetTime(0.6);
    player->Play();
    app.Step();
    EXPECT_FALSE(app.Find<SoundSource>("A").IsPlaying());
}

TEST_F(TimelineTest, AReceiverMayDestroyThePlayer) {
    Load("duration: 1", "markers: {0.01: Destroy, 0.02: Never}");
    child->Play();
    // Both markers lie within this one step, so the player must give up the rest of it once it is
    // destroyed. The notes survive because they are on A.
    app.Step(0.05);
    EXPECT_THAT(Notes(), ElementsAre("B:Destroy"));
}

TEST_F(TimelineTest, StandsStillWhileInactive) {
    Load("markers: {0.5: Half}");
    player->Play();
    player->GetObject().SetActive(false);
    app.StepFor(1);
    EXPECT_THAT(Notes(), IsEmpty());
    player->GetObject().SetActive(true);
    // Had time gone on while inactive, the marker at 0.5 would have passed already. It is also the
    // timeline's end, so the stop follows it.
    app.StepFor(0.6);
    EXPECT_THAT(Notes(), ElementsAre("A:Half", "end"));
}

TEST_F(TimelineTest, MistakesInTheFileNameTheirLine) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"clips: {1 to 2: {CountUpp: }}", "no kind of TimelineClip"},
        {"markers: {1: {CountUp: }}", "no kind of TimelineMarker"},
        {"clips: {1 to 2: {CountUp: {dail: own}}}", "unknown field"},
        {"clips: {1 to 2: {CountUp: {dial: onw}}}", "no binding \"onw\""},
        {"clips: {1 to 2: {ControlClip: {source: own}}}", "cannot control itself"},
        {"clips: {2 to 1: {CountUp: }}", "must end after"},
        {"clips: {1 until 2: {CountUp: }}", "expected \"to\""},
        {"animate: {Flog/active: true}", "no object \"Flog\""},
    };
    for (const auto& [line, problem] : cases) {
        EXPECT_THAT(
            [&] { Load(fmt::format("tracks:\n  - {}", line)); },
            testing::ThrowsMessage<ContentError>(AllOf(HasSubstr(".timeline:2:"), HasSubstr(problem))))
            << line;
    }
}

}  // namespace
}  // namespace Engine::Testing
