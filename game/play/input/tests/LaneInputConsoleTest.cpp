/*
 * Drives a console in a running field with scripted fingers and keys, and reads its states frame
 * by frame. `At` turns ms since the start into the times at which `Hand` sends its events, and
 * `Watch` steps frames of 10 ms, so an event at 34 shows up in the fourth frame. Calls to `Watch`
 * go on from one another, so their frame counts add up.
 */
#include "play/input/LaneInputConsole.h"

#include <gtest/gtest.h>

#include "engine/canvas/Image.h"
#include "play/input/PanelKeyboard.h"
#include "play/testing/TestField.h"

namespace Zentile {
namespace {

using namespace Engine;

class Console : public testing::Test, public Zentile::Testing::TestField {
protected:
    // The cover is there from the start but inactive; tests switch it on to block the panels.
    Console() : TestField("{name: Cover, active: false, Image: {color: $clear}}") {}

    /// The real time, in seconds, that lies that many ms after the test began.
    double At(int ms) const { return _start + ms / 1000.0; }

    /// Runs frames of 10 ms and tells, for each, the lanes that are not idle with their phase and its time in
    /// ms.
    std::string Watch(int frames) {
        static constexpr const char* kPhases[] = {"", "press", "down", "release"};
        std::string told;
        for (int frame = 0; frame < frames; ++frame) {
            app.Step(0.01);
            for (const Lane lane : kAllLanes) {
                const auto state = console->Get(lane);
                if (!state) continue;
                told += fmt::format("{} {}@{:.0f} ", static_cast<int>(lane),
                                    kPhases[static_cast<int>(state->Phase)], (state->Time - _start) * 1000);
            }
            told += "| ";
        }
        return told;
    }

private:
    double _start = app.clock.RealSeconds();
};

TEST_F(Console, AStillFingerStaysDownAndItsLiftIsReleasedWithItsOwnTime) {
    Hand().At(At(3)).Press(Panel(5)).At(At(34)).Lift();
    EXPECT_EQ(Watch(3), "5 press@3 | 5 down@3 | 5 down@3 | ");
    const Graphic& light = app.Find<Image>("Canvas/Field/Panels/Lane5/Tile/Light");
    EXPECT_EQ(light.FadeAlpha(), 1);
    EXPECT_EQ(Watch(2), "5 down@34 | 5 release@34 | ");
    EXPECT_EQ(console->Get(Lane::Lane5)->BeginTime, At(3));
    EXPECT_EQ(light.FadeAlpha(), 0);
    EXPECT_EQ(Watch(2), "| | ");
}

TEST_F(Console, TapsInsideOneFrameAreNotLost) {
    Hand().At(At(1)).Hold(Panel(0), 0.002).At(At(5)).Hold(Panel(15), 0).At(At(22)).Hold(Panel(0), 0.001);
    // Lane 0 is released at 1, not 3: the press took the first touch's time and the release
    // carries it on.
    EXPECT_EQ(Watch(5), "0 press@1 15 press@5 | 0 release@1 15 release@5 | 0 press@22 | 0 release@22 | | ");
}

TEST_F(Console, APanelIsDownWhileAnyFingerLiesOnIt) {
    Hand(0).At(At(6)).Press(Panel(9)).At(At(15)).Lift();
    Hand(1).At(At(2)).Press(Panel(9)).At(At(35)).MoveTo(Panel(10));
    // The time follows the latest touch on the panel: 15 from the lift of finger 0, then 2 again
    // from finger 1, which has not moved since.
    EXPECT_EQ(Watch(5), "9 press@2 | 9 down@15 | 9 down@2 | 9 release@2 10 press@35 | 10 down@35 | ");
}

TEST_F(Console, PaddingLetsOneTouchPressBothNeighbours) {
    // 0.95 across panel 5 is just short of panel 6, within reach of a padding of 20.
    const Spot nearTheJoint = Panel(5, {0.95f, 0.5f});
    Hand().At(At(1)).Hold(nearTheJoint, 0).At(At(21)).Hold(nearTheJoint, 0);
    EXPECT_EQ(Watch(2), "5 press@1 | 5 release@1 | ");
    console->SetPanelColliderPadding(20);
    EXPECT_EQ(Watch(1), "5 press@21 6 press@21 | ");
}

TEST_F(Console, WhateverLiesAboveTakesTheTouch) {
    Hand().At(At(1)).Press(Panel(3));
    EXPECT_EQ(Watch(1), "3 press@1 | ");
    Scenes::FindObject("Canvas/Cover")->SetActive(true);
    Hand(1).At(At(11)).Press(Panel(4));
    // The still finger on 3 is tested against the cover anew, so its panel is released; the press
    // on 4 never arrives.
    EXPECT_EQ(Watch(2), "3 release@1 | | ");
}

TEST_F(Console, TouchesFromBeforeItWasEnabledAreNotReplayed) {
    // The history is kept while something tracks it; without this reader there might be nothing to
    // replay.
    const Subscription anotherReader = Touches::Track();
    console->SetEnabled(false);
    Hand().At(At(1)).Hold(Panel(3), 0.002);
    EXPECT_EQ(Watch(1), "| ");
    console->SetEnabled(true);
    EXPECT_EQ(Watch(1), "| ");
}

TEST_F(Console, KeysAreFingersOnTheirPanels) {
    // Key {1, 2} is lane 1 * 4 + 2 = 6, and {3, 0} is lane 12.
    Hand().At(At(2)).Send(GridKeyEvent{1, 2, true}).At(At(4)).Send(GridKeyEvent{3, 0, true});
    Hand().At(At(17)).Send(GridKeyEvent{1, 2, false});
    EXPECT_EQ(Watch(3), "6 press@2 12 press@4 | 6 down@17 12 down@4 | 6 release@17 12 down@4 | ");
    app.Find<PanelKeyboard>("Canvas/Field").SetEnabled(false);
    EXPECT_EQ(Watch(3), "12 down@30 | 12 release@30 | | ");
}

TEST_F(Console, AKeyPressesItsOwnPanelAtEveryPaddingUnlessTheFieldIsCovered) {
    const auto lanesPressedByKey = [&] {
        app.Inject(GridKeyEvent{1, 1, true});
        app.Step();
        std::vector<Lane> lanes;
        std::ranges::copy_if(kAllLanes, std::back_inserter(lanes),
                             [&](Lane lane) { return console->Get(lane).has_value(); });
        app.Inject(GridKeyEvent{1, 1, false});
        // One frame still down, one of release and one idle, so the next round starts afresh.
        app.StepFrames(3);
        return lanes;
    };
    for (const int padding : {-300, 0, 300}) {
        console->SetPanelColliderPadding(padding);
        for (const bool isCovered : {false, true}) {
            app.Find<Image>("Canvas/Cover").GetObject().SetActive(isCovered);
            EXPECT_EQ(lanesPressedByKey(), isCovered ? std::vector<Lane>() : std::vector{Lane::Lane5})
                << padding;
        }
        // Each key sets the padding to 0 for its own hit test; this sees that it was put back.
        EXPECT_EQ(console->PanelColliderPadding(), padding);
    }
}

TEST_F(Console, AKeyThatCameUpInTheBackgroundPressesAgain) {
    Hand().At(At(2)).Send(GridKeyEvent{0, 1, true});
    EXPECT_EQ(Watch(1), "1 press@2 | ");
    Hand().At(At(12)).Send(LifeEvent::Hidden).At(At(22)).Send(GridKeyEvent{0, 1, false});
    Hand().At(At(32)).Send(LifeEvent::Shown).At(At(72)).Send(GridKeyEvent{0, 1, true});
    // Six more frames reach 70 ms. The next must tell a press and not a panel still down, though
    // the key's lift came while the app was hidden.
    Watch(6);
    EXPECT_EQ(Watch(1), "1 press@72 | ");
}

}  // namespace
}  // namespace Zentile
