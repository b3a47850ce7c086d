/*
 * Runs a table of animator controllers, each through a script of beats, and compares the states
 * entered with the expected ones. A beat applies its deeds to the animator without a step between
 * them, then lets time pass in uneven frames. Time, parameters and the current state carry over
 * from beat to beat, so the beats of a machine only make sense in their order. Each machine gets
 * its own scene.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/motion/animator/Animator.h"
#include "engine/motion/testing/UnevenSteps.h"

namespace Engine::Testing {
namespace {

using Deed = std::function<void(Animator&)>;

// One integer setter serves triggers, bools and ints alike, with 1 to raise and 0 to lower. The
// deed keeps its own copy of the name, since it runs long after the table was built.
Deed Set(std::string parameter, int value = 1) {
    return [=](Animator& animator) { animator.SetInteger(parameter, value); };
}

// Enters the state directly, without asking for a transition.
Deed Jump(std::string state) {
    return [=](Animator& animator) { animator.Play(state); };
}

Deed Speed(float speed) {
    return [=](Animator& animator) { animator.SetSpeed(speed); };
}

struct Beat {
    /// The deeds all happen within one frame.
    std::vector<Deed> deeds;
    // Not rounded to the length of a state: Close of Shutter lasts 0.4, so it is still running
    // after 0.3 and its end falls into the next beat.
    double thenSeconds;
    // The names in order of entry, with a space between them. Empty means that no state was
    // entered, which is checked as strictly as any other result.
    std::string_view entered;
};

struct Machine {
    std::string_view name;
    std::string_view controller;
    std::vector<Beat> beats;
};

// Lengths are chosen so that a wrong start time shows. In Page, Play01 has run for 0.1 when
// Close02 takes over mirrored, so closing needs only 0.1 and Idle is reached within the beat of
// 0.15; from its beginning it would need 0.3. In CountIn, Start is entered anew after the pause at
// 0.8: it lasts through another 0.8 and ends in the following 0.3. In Combo, the second Pop
// restarts JumpCombo, which is why 0.15 more does not finish its 0.2.
const Machine kMachines[] = {
    {"Shutter",
     R"(
extends: Ui/Popup.animator
states:
  Show: {animate: {Window/Rect.y: {0: 1920, 0.4: 0}}}
  Close: {animate: {Window/Rect.y: {0: 0, 0.4: 1920}}})",
     {{{Set("Play")}, 2, "Show ShowIdle"},
      {{Set("Play", 0)}, 0.3, "Close"},
      {{}, 0.2, "End Idle"},
      // Held and let go within a frame: whoever waits for the end is still served.
      {{Set("Play"), Set("Play", 0)}, 0.01, "Show Close End Idle"}}},

    {"CountIn",
     R"(
parameters: {Play: trigger}
go: Start if Play
states: {Idle: , Start: {duration: 1, go: End at end}, End: })",
     {{{Set("Play"), Speed(1)}, 0.8, "Start"},
      {{Speed(0)}, 2, ""},
      // Opened again after a pause, it counts from the beginning.
      {{Set("Play"), Speed(1)}, 0.8, "Start"},
      {{}, 0.3, "End"},
      {{Set("Play")}, 0.3, "Start"},
      // Skipping also forgets an opening of the same frame.
      {{Set("Play"), Jump("End")}, 2, "End"}}},

    {"Page",
     R"(
parameters: {Play: bool, Direction: int}
states:
  Idle: {go: [Play01 if Play and Direction = 1, Play02 if Play]}
  Play01: &opening
    duration: 0.3
    go: [Close01 mirrored if not Play and Direction = 1, Close02 mirrored if not Play, ShowIdle at end]
  Play02: *opening
  ShowIdle: {go: [Close01 if not Play and Direction = 1, Close02 if not Play]}
  Close01: &closing {duration: 0.3, go: Idle at end}
  Close02: *closing)",
     {{{Set("Play"), Set("Direction", 2)}, 0.4, "Play02 ShowIdle"},
      {{Set("Play", 0), Set("Direction", 1)}, 0.1, "Close01"},
      {{Set("Play"), Set("Direction", 1)}, 0.3, "Idle Play01"},
      {{Set("Play", 0), Set("Direction", 2)}, 0.15, "Close02 Idle"},
      {{Set("Play"), Jump("ShowIdle")}, 1, "ShowIdle"},
      {{Set("Play", 0), Jump("Idle")}, 1, "Idle"}}},

    {"TwoStateButton",
     R"(
parameters: {push: trigger, release: trigger, enter: trigger, Show: bool}
states:
  HideIdle: {go: Show if Show}
  Show: {duration: 0.1, clear: [push, release, enter], go: ShowIdle at end}
  ShowIdle: {go: [Hide if not Show, Enter if enter, Push if push]}
  Push: {duration: 0.1, go: [Enter if enter, ShowIdle if release, Hide if not Show]}
  Enter: {duration: 0.2, clear: [push, release], go: ShowIdle at end}
  Hide: {duration: 0.1, go: HideIdle at end})",
     {{{Set("Show"), Jump("ShowIdle")}, 0.3, "ShowIdle"},
      {{Set("push")}, 0.3, "Push"},
      {{Set("release"), Set("enter")}, 0.3, "Enter ShowIdle"},
      // The release that came with the click does not end the next press.
      {{Set("push")}, 0.3, "Push"},
      {{Set("release")}, 0.3, "ShowIdle"},
      {{Set("push"), Set("release"), Set("enter")}, 0.1, "Enter"},
      {{Set("Show", 0)}, 0.3, "ShowIdle Hide HideIdle"},
      // A click on the hidden face is not reported when it comes back.
      {{Set("enter"), Set("Show")}, 0.5, "Show ShowIdle"}}},

    {"Combo",
     R"(
parameters: {Active: bool, Pop: trigger}
states:
  Idle: {clear: Pop, go: ShowCombo if Active}
  ShowCombo: {go: [BreakCombo if not Active, JumpCombo if Pop]}
  JumpCombo: {duration: 0.2, go: [BreakCombo if not Active, JumpCombo if Pop, ShowCombo at end]}
  BreakCombo: {duration: 0.3, go: Idle at end})",
     {{{Set("Active")}, 0.1, "ShowCombo"},
      {{Set("Pop")}, 0.15, "JumpCombo"},
      {{Set("Pop")}, 0.15, "JumpCombo"},
      {{}, 0.1, "ShowCombo"},
      {{Set("Pop"), Set("Active", 0)}, 0.1, "BreakCombo"},
      {{Set("Active")}, 0.1, ""},
      {{}, 0.5, "Idle ShowCombo"}}},

    {"Cube",
     R"(
parameters: {Start: trigger, Expand: trigger, Spin: trigger, Shrink: bool}
go: Spin if Spin
states:
  Wait: {go: In if Start}
  In: {duration: 0.5, go: Idle at end}
  Idle: {go: Shrink if Shrink}
  Shrink: {duration: 0.1, clear: Expand, go: Expand if Expand and not Shrink}
  Expand: {duration: 0.1, go: [Shrink if Shrink, Idle at end]}
  Spin: {duration: 1, go: End at end}
  End: )",
     {{{Set("Start")}, 0.6, "In Idle"},
      {{Set("Shrink")}, 0.3, "Shrink"},
      {{Set("Expand"), Set("Shrink", 0)}, 0.2, "Expand Idle"},
      // Touched and let go within a frame: the next grip still holds.
      {{Set("Shrink"), Set("Expand"), Set("Shrink", 0)}, 0.2, ""},
      {{Set("Shrink")}, 0.3, "Shrink"},
      {{Set("Expand"), Set("Shrink", 0), Set("Spin")}, 0.9, "Spin"},
      {{}, 0.2, "End"}}},
};

// The first matching transition wins, which several beats rely on: with release and enter both
// set, Push goes to Enter, because that is listed first.
TEST(Machines, TheAwkwardControllersOfTheGameCanBeWrittenAndRunAtAnyFrameRate) {
    TestApplication app;
    // Shared by all machines, so each of them meets a different stretch of the same uneven
    // sequence.
    UnevenSteps steps(app, 1);
    for (const auto& [name, controller, beats] : kMachines) {
        app.AddResource(fmt::format("{}.animator", name), controller);
        app.LoadScene(
            fmt::format("- {{name: A, Group: , Animator: {{controller: {}.animator}}, children: [{{name: "
                        "Window, Rect: }}]}}",
                        name));
        // Belongs to the scene just loaded, so it must not be kept for the next round of the loop.
        Animator& animator = app.Find<Animator>("A");
        std::vector<std::string> entered;
        // Declared after `entered`, so it is destroyed first and the callback can never write into
        // a dead list.
        const Subscription listening =
            animator.OnEntered().Subscribe([&](const std::string& state) { entered.push_back(state); });

        for (int number = 1; const Beat& beat : beats) {
            // No step comes between the deeds, so a trigger or bool can be raised and lowered
            // before the animator sees a frame.
            for (const Deed& deed : beat.deeds) deed(animator);
            steps.StepFor(beat.thenSeconds);
            // Taking the list also empties it, so every beat is compared with its own entries
            // only.
            EXPECT_EQ(fmt::to_string(fmt::join(std::exchange(entered, {}), " ")), beat.entered)
                << name << ", beat " << number;
            ++number;
        }
    }
}

}  // namespace
}  // namespace Engine::Testing
