/*
 * Tests the Animator from outside: each test loads a controller written as text, sets parameters
 * or jumps, steps the application, and checks the reported state changes and the fields of a Dial.
 * Time passes only through the application's steps, so expected values follow from the curves by
 * arithmetic. The second argument of Play is a fraction of the state's duration, not seconds.
 */
#include "engine/motion/animator/Animator.h"

#include <gmock/gmock.h>

#include "engine/content/Resources.h"
#include "engine/motion/testing/Dial.h"
#include "engine/motion/testing/UnevenSteps.h"
#include "engine/stream/FramePoint.h"

namespace Engine::Testing {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Left, Right and Round last as long as their latest key: 1, 0.3 and 0.5 s. Jump has only a
// constant value, so it states its duration. Way starts at 0, so setting Go alone leads to Right.
constexpr std::string_view kWalk = R"(
parameters: {Go: bool, Hop: trigger, Way: int}
states:
  Rest:
    go: [Left if Go and Way = 1, Right if Go and Way != 1, Jump if Hop]
  Left:
    animate: {Dial.level: {0: 0, 1: -10}}
    go: Rest at end if not Go
  Right:
    animate:
      Dial.level: {0: 0, 0.3: 3}
      Dial.tint: {0: "#000000", 0.3: ["#FF0000", 0]}
      Flag/active: {0: false, 0.2: true}
    go: Round at end
  Round:
    loop: true
    animate:
      Dial.place: {0: 0, 0.5 QuadraticIn: [8, 4]}
      Dial.count: {0: 1, 0.25 Step: 5}
    call: {0.1: Note a lap}
    go: Rest at end if not Go
  Jump: {duration: 0.5, animate: {Dial.level: 99}, go: Rest at end}
)";

// Holds one animator and the Dial beside it. The log gets "-State" for a state that is left and
// "+State" for one that is entered.
class AnimatorTest : public testing::Test {
protected:
    void Load(std::string_view controller) {
        // The counter gives each controller a new name, so one test can load the same text
        // repeatedly.
        const std::string name = fmt::format("Case{}.animator", ++_controllers);
        app.AddResource(name, controller);
        app.LoadScene(
            fmt::format("- {{name: A, Dial: , Animator: {{controller: {}}}, children: [name: Flag]}}", name));
        animator = app.Find<Animator>("A");
        dial = app.Find<Dial>("A");
        animator->OnLeft().Subscribe(*animator,
                                     [this](const std::string& state) { _log.push_back("-" + state); });
        animator->OnEntered().Subscribe(*animator,
                                        [this](const std::string& state) { _log.push_back("+" + state); });
    }

    // Empties the log too, so each check sees only what was reported since the last one.
    std::vector<std::string> Reports() { return std::exchange(_log, {}); }
    bool IsFlagActive() { return Scenes::FindObject("A/Flag")->IsActive(); }

    TestApplication app;
    Ref<Animator> animator;
    Ref<Dial> dial;

private:
    std::vector<std::string> _log;
    int _controllers = 0;
};

TEST_F(AnimatorTest, ChangesStateOnlyInTheMotionStepAndReportsLeftThenEntered) {
    Load(kWalk);
    app.Step();
    animator->SetInteger("Way", 1);
    // Go is a bool, and firing it simply sets it.
    animator->SetTrigger("Go");
    EXPECT_EQ(animator->CurrentState(), "Rest");
    EXPECT_THAT(Reports(), IsEmpty());

    app.Step(0.05);
    EXPECT_THAT(Reports(), ElementsAre("-Rest", "+Left"));
    // The step that enters Left also moves it on: 0.05 s at -10 a second gives -0.5.
    EXPECT_FLOAT_EQ(dial->level, -0.5f);
    EXPECT_TRUE(animator->GetBool("Go")) << "a bool that is fired stays set";
}

TEST_F(AnimatorTest, ShowsTheSameAtATimeHoweverItIsReached) {
    const auto expectRoundAtSixTenths = [&] {
        EXPECT_EQ(animator->CurrentState(), "Round");
        // Round is 0.3 s into its 0.5 s, which is 0.6 of the way; QuadraticIn squares that to
        // 0.36, so the place is (2.88, 1.44).
        EXPECT_NEAR(dial->place.x, 8 * 0.36, 1e-4);
        EXPECT_NEAR(dial->place.y, 4 * 0.36, 1e-4);
        // A Step ease holds 1 until its key at 0.25 s, which has passed.
        EXPECT_EQ(dial->count, 5);
        EXPECT_EQ(dial->level, 7) << "what the state does not drive is as it was authored";
        EXPECT_EQ(dial->tint, Color{});
        EXPECT_TRUE(IsFlagActive());
    };
    for (unsigned seed = 0; seed < 10; ++seed) {
        Load(kWalk);
        animator->SetBool("Go", true);
        // Right takes 0.3 s, then come three whole laps and 0.3 s of a fourth, 2.1 s in all. The
        // random frames must not change the outcome.
        UnevenSteps(app, seed).StepFor(0.3 + 3 * 0.5 + 0.3);
        expectRoundAtSixTenths();
        // The call lies 0.1 s into each lap, and the fourth lap is past it as well.
        EXPECT_THAT(dial->notes, ElementsAre("a lap", "a lap", "a lap", "a lap"));
    }

    Load(kWalk);
    animator->Play("Right", 0.5f);
    // Half of Right is 0.15 s: black at full alpha is halfway to red at alpha 0. The flag turns on
    // only at 0.2 s.
    EXPECT_EQ(dial->tint, (Color{0.5f, 0, 0, 0.5f}));
    EXPECT_FALSE(IsFlagActive());
    // 0.6 of a 0.5 s lap is 0.3 s, the same picture as the one reached by stepping.
    animator->Play("Round", 0.6f);
    expectRoundAtSixTenths();
    // Jumping past the call at 0.1 s does not make it.
    EXPECT_THAT(dial->notes, IsEmpty());
}

TEST_F(AnimatorTest, AJumpReportsInsideTheCallAndHoldsForOneStep) {
    Load(kWalk);
    app.Step();
    animator->SetTrigger("Hop");
    animator->Play("Right", 1);
    EXPECT_THAT(Reports(), ElementsAre("-Rest", "+Right"));
    // The jump has dropped the waiting trigger.
    EXPECT_FALSE(animator->GetBool("Hop"));
    app.Step();
    // Right stands at its end but does not go on to Round yet, since the step after a jump takes
    // no time.
    EXPECT_EQ(dial->level, 3);

    animator->Seek(0.5f);
    // Right is already current, so this neither restarts it nor reports anything; it stays at
    // half, where the level is 1.5.
    animator->Play("Right");
    app.Step();
    EXPECT_FLOAT_EQ(dial->level, 1.5f);
    app.Step(0.05);
    // Time runs again: 0.15 + 0.05 s at 10 a second gives 2.
    EXPECT_FLOAT_EQ(dial->level, 2);
    EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(AnimatorTest, ATriggerWaitsUntilItIsUsedOrCleared) {
    Load(R"(
parameters: {push: trigger, release: trigger, enter: trigger, Show: bool}
go: [Enter if enter, Hidden if not Show]
states:
  Idle: {go: Push if push}
  Push: {duration: 0.1, go: Idle at end if release}
  Enter: {duration: 0.1, clear: [push, release], go: Idle at end}
  Hidden: {go: Idle if Show}
)");
    animator->SetBool("Show", true);
    animator->SetTrigger("push");
    animator->SetTrigger("release");
    app.StepFor(0.2);
    // The release fired early waits through Push and is used at its end.
    EXPECT_THAT(Reports(), ElementsAre("-Idle", "+Push", "-Push", "+Idle"));

    // With all three waiting, the controller's own rule for enter wins over Idle's rule for push,
    // and entering Enter clears the other two.
    for (const auto trigger : {"push", "release", "enter"}) animator->SetTrigger(trigger);
    app.Step();
    animator->SetTrigger("enter");
    app.StepFor(0.2);
    // A trigger may enter the current state afresh. No Push follows at the end, because its
    // trigger was cleared.
    EXPECT_THAT(Reports(), ElementsAre("-Idle", "+Enter", "-Enter", "+Enter", "-Enter", "+Idle"));

    animator->SetBool("Show", false);
    app.StepFor(0.2);
    // The condition for Hidden holds throughout, yet the state is entered only once.
    EXPECT_THAT(Reports(), ElementsAre("-Idle", "+Hidden"));
}

TEST_F(AnimatorTest, SpeedScalesTimeAndZeroFreezesIt) {
    Load(kWalk);
    animator->SetInteger("Way", 1);
    animator->SetBool("Go", true);
    animator->SetSpeed(2);
    app.Step(0.1);
    animator->SetSpeed(0);
    app.StepFor(1);
    // 0.1 s at double speed is 0.2 s of the clip; the frozen second adds nothing.
    EXPECT_FLOAT_EQ(dial->level, -2);
    animator->SetSpeed(1);
    app.Step(0.1);
    // At normal speed another 0.1 s leads to 0.3 s, so -3.
    EXPECT_FLOAT_EQ(dial->level, -3);
}

TEST_F(AnimatorTest, AtRestItWritesNothing) {
    Load(kWalk);
    animator->SetInteger("Way", 1);
    animator->SetBool("Go", true);
    // Left ends after 1 s and stays there, as Go is still set.
    app.StepFor(1.1);
    const int writes = dial->levelWrites;
    // Only Rest has a rule for Hop, so here the trigger changes nothing and must cause no write.
    animator->SetTrigger("Hop");
    app.StepFor(1);
    EXPECT_EQ(dial->level, -10);
    EXPECT_EQ(dial->levelWrites, writes);
}

TEST_F(AnimatorTest, ReactivatedItBeginsAgainUnreportedWithItsParameters) {
    Load(kWalk);
    animator->SetBool("Go", true);
    app.Step(0.1);
    // Called only to discard what has been logged so far.
    Reports();
    animator->GetObject().SetActive(false);
    app.StepFor(1);
    animator->GetObject().SetActive(true);
    EXPECT_EQ(animator->CurrentState(), "Rest");
    EXPECT_EQ(dial->level, 7);
    EXPECT_THAT(Reports(), IsEmpty());
    app.Step();
    // Go kept its value while the object was inactive, so the first step leaves Rest again, this
    // time with a report.
    EXPECT_THAT(Reports(), ElementsAre("-Rest", "+Right"));

    animator->GetObject().SetActive(false);
    animator->Play("Jump");
    animator->GetObject().SetActive(true);
    EXPECT_EQ(animator->CurrentState(), "Jump") << "a parent may place it just before it is enabled";
}

TEST_F(AnimatorTest, MadeAfterTheStartsItWaitsForThoseOfTheNextFrame) {
    Load(kWalk);
    const auto controller = animator->Controller();
    const Subscription late = EveryFrame().Subscribe([&] {
        // The callback runs every frame, but once it has made the new object, animator points
        // there and it stops.
        if (animator->GetObject().Name() == "Late") return;
        Object& object = Object::Create("Late");
        object.Add<Dial>();
        // The controller also drives Flag/active, so its paths need this child.
        object.CreateChild("Flag");
        animator = object.Add<Animator>();
        animator->SetController(controller);
        animator->SetTrigger("Hop");
    });
    app.Step();
    // The trigger was set within this frame, but the new animator does not act on it until the
    // next.
    EXPECT_EQ(animator->CurrentState(), "Rest");
    app.Step();
    EXPECT_EQ(animator->CurrentState(), "Jump");
}

TEST_F(AnimatorTest, AnotherControllerLeavesNothingOfTheFormerPicture) {
    Load(kWalk);
    animator->Play("Right", 0.5f);
    app.AddResource("Skin.animator", "states: {Wait: {animate: {Dial.count: 4}}}");
    app.AddResource("Misfit.animator", "states: {Wait: {animate: {Ring/active: true}}}");

    // There is no object Ring, so binding fails, and the former controller must stay in place.
    EXPECT_THROW(animator->SetController(Resources::Get<AnimatorController>("Misfit")), ContentError);
    EXPECT_EQ(animator->CurrentState(), "Right");
    animator->SetController(Resources::Get<AnimatorController>("Skin"));
    EXPECT_EQ(dial->count, 4);
    // Skin drives only the count; the level and the flag return to what they were before Right
    // drove them.
    EXPECT_EQ(dial->level, 7);
    EXPECT_TRUE(IsFlagActive());
}

TEST_F(AnimatorTest, AnExtendingControllerKeepsWhatItDoesNotMention) {
    // Added first, since the extending controller refers to it by name.
    app.AddResource("Walk.animator", kWalk);
    Load(R"(
extends: Walk.animator
parameters: {Nap: trigger}
states:
  Jump: {animate: {Dial.count: {0: 0, 0.1: 10}}}
  Asleep:
go: Asleep if Nap
)");
    animator->SetTrigger("Hop");
    app.Step(0.05);
    EXPECT_EQ(dial->count, 5);
    // The new animate replaces Jump's old one as a whole, so the level is no longer driven.
    EXPECT_EQ(dial->level, 7);
    app.Step(0.05);
    animator->SetTrigger("Nap");
    app.Step();
    // Jump now ends with its new curve, after 0.1 s, and still goes to Rest by the inherited rule.
    // Nap then leads from there to Asleep.
    EXPECT_THAT(Reports(), ElementsAre("-Rest", "+Jump", "-Jump", "+Rest", "-Rest", "+Asleep"));
}

TEST_F(AnimatorTest, ListenersMayJumpAndDestroy) {
    Load(kWalk);
    animator->OnLeft("Rest").Subscribe(*animator, [&] { animator->Play("Left", 0.5f); });
    animator->SetTrigger("Hop");
    app.Step();
    // The listener jumps while Rest is being left, yet the entry into Jump is reported before Jump
    // is left in turn, so the pairs stay in order.
    EXPECT_THAT(Reports(), ElementsAre("-Rest", "+Jump", "-Jump", "+Left"));
    EXPECT_EQ(dial->level, -5);

    animator->OnLeft("Left").Subscribe(*animator, [&] { animator->GetObject().Destroy(); });
    app.StepFor(1);
    // Go is not set, so Left ends towards Rest. Its listener destroys the object, and no entry
    // into Rest is reported.
    EXPECT_THAT(Reports(), ElementsAre("-Left"));
}

TEST_F(AnimatorTest, ACircleOfStatesWithoutDurationDoesNotHangTheFrame) {
    Load("states: {Ping: {go: Pong at end}, Pong: {go: Ping at end}}");
    app.Step();
    // How many changes fit in one step is left open; what matters is that the step returns.
    EXPECT_THAT(Reports(), testing::Not(IsEmpty()));
}

TEST_F(AnimatorTest, MistakesInTheFileNameTheirLine) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"go: Nowhere at end", "no state \"Nowhere\""},
        {"go: Rest if Og", "no parameter \"Og\""},
        {"go: Rest", "\"at end\" or \"if\""},
        {"go: Rest if Way", "expected \"=\""},
        {"go: Rest if Go or Way = 1", "from \"or Way = 1\" on"},
        {"clear: Go", "no trigger"},
        {"animat: {}", "unknown field"},
        {"loop: true", "needs a duration"},
        {"animate: {Flog/active: true}", "no object \"Flog\""},
        {"animate: {Flag/Dial.level: 1}", "has no Dial"},
        {"animate: {Dial.lvel: 1}", "no property \"lvel\", only enabled, level"},
        {"animate: {level: 1}", "neither \"active\""},
        {"animate: {Dial.level: true}", "takes a number, not a flag"},
        {"animate: {Dial.level: {0: 1, 1: true}}", "mixes a number with a flag"},
        {"animate: {Dial.level: {1: 1, 0.5: 2}}", "not later"},
        {"animate: {Dial.level: {1 Bouncy: 1}}", "unknown ease"},
        {"animate: {Dial.level: {soon: 1}}", "a time in seconds"},
    };
    for (const auto& [line, problem] : cases) {
        // The tested text is the fourth line of the controller, hence the ":4:" in the message.
        EXPECT_THAT(
            [&] { Load(fmt::format("parameters: {{Go: bool, Way: int}}\nstates:\n  Rest:\n    {}", line)); },
            testing::ThrowsMessage<ContentError>(AllOf(HasSubstr(".animator:4:"), HasSubstr(problem))))
            << line;
    }
}

TEST_F(AnimatorTest, NamesThatCodeMisspellsAreErrors) {
    Load("states:\n  Rest:\n    call: {0: Nod}");
    EXPECT_THROW(animator->Play("Rust"), ArgumentError);
    EXPECT_THROW(animator->OnEntered("Rust"), ArgumentError);
    EXPECT_THROW(animator->SetBool("Play", true), ArgumentError);
    app.Step();
    // Dial knows only Note. Unlike a misspelt name in code, the unknown method does not throw but
    // is reported when the call is made, with the line of the file.
    EXPECT_THAT(app.TakeErrors(), ElementsAre(AllOf(HasSubstr(".animator:3:"), HasSubstr("Nod"))));
}

}  // namespace
}  // namespace Engine::Testing
