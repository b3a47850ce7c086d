/*
 * Checks what `Touches` keeps of the fingers when an application runs with injected events. The
 * tests look at two views: the active touches, which sum up a frame, and the history, which lists
 * single events and is filled only while a token of `Track` is held. They cover stamps, phases,
 * the bounds of the history and cancellation.
 */
#include "engine/input/Touches.h"

#include <gmock/gmock.h>

#include <map>

#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using testing::DoubleNear;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pointwise;

// Joins the lists finger by finger, so the events are in order of time within one finger but not
// across fingers.
std::vector<Touch> AllEvents() {
    std::vector<Touch> events;
    for (const auto& finger : Touches::History()) events.insert(events.end(), finger.begin(), finger.end());
    return events;
}

std::vector<TouchPhase> PhasesOf(const std::vector<Touch>& touches) {
    std::vector<TouchPhase> phases;
    for (const Touch& touch : touches) phases.push_back(touch.phase);
    return phases;
}

TEST(Touches, TheMouseIsToldFromAFinger) {
    Testing::TestApplication app;
    const Subscription tracking = Touches::Track();
    // The mouse goes down first and so comes first in both views.
    app.Inject(FingerEvent{FingerEvent::Phase::Down, FingerEvent::kMouse});
    app.Inject(FingerEvent{FingerEvent::Phase::Down, 0});
    app.Step();
    for (const std::vector<Touch>& touches : {Touches::Active(), AllEvents()}) {
        ASSERT_EQ(touches.size(), 2u);
        EXPECT_TRUE(touches[0].IsMouse());
        EXPECT_FALSE(touches[1].IsMouse());
    }
}

TEST(Touches, StampsAreThoseOfTheEventsAtEveryFrameRate) {
    for (const double rate : {30.0, 60.0, 144.0}) {
        Testing::TestApplication app;
        const Subscription tracking = Touches::Track();
        // The stamps expected below are start plus hold: 0.1234 + 0.002 = 0.1254 and 0.127 + 0.1 =
        // 0.227. At 30 frames a second the first lift and the second press lie within one frame
        // and must still keep their own times.
        Hand(5).At(0.1234).Hold(Vector2{10, 10}, 0.002).At(0.127).Hold(Vector2{20, 20}, 0.1);
        Hand(9).At(0.1234).Hold(Vector2{30, 30}, 0.3);

        std::map<ContactId, std::vector<double>> stamps;
        while (app.clock.RealSeconds() < 0.5) {
            app.Step(1 / rate);
            // An event may not be stamped later than the frame that delivers it; the small
            // allowance is for rounding.
            for (const Touch& touch : AllEvents()) ASSERT_LE(touch.time, app.clock.RealSeconds() + 1e-6);
        }
        // Grouped by contact and not by finger, because the first hand's two holds, contacts 1 and
        // 3, may share one list. The second hand's hold is contact 2.
        for (const Touch& touch : AllEvents()) stamps[touch.contact].push_back(touch.time);
        EXPECT_THAT(stamps[1], Pointwise(DoubleNear(1e-9), {0.1234, 0.1254})) << rate;
        EXPECT_THAT(stamps[2], Pointwise(DoubleNear(1e-9), {0.1234, 0.4234})) << rate;
        EXPECT_THAT(stamps[3], Pointwise(DoubleNear(1e-9), {0.127, 0.227})) << rate;
    }
}

TEST(Touches, AnActiveTouchGoesThroughItsPhases) {
    Testing::TestApplication app;
    Hand hand;
    const auto expectNext = [&](TouchPhase phase, Vector2 movement) {
        app.Step();
        ASSERT_THAT(PhasesOf(Touches::Active()), ElementsAre(phase));
        EXPECT_EQ(Touches::Active()[0].movement, movement);
    };
    // Press and move share a frame, so the phase stays `Began` though the movement is already one
    // pixel.
    hand.Press(Vector2{10, 10}).MoveTo(Vector2{11, 10});
    expectNext(TouchPhase::Began, {1, 0});
    expectNext(TouchPhase::Stationary, {});
    EXPECT_EQ(Touches::Active()[0].time, 0) << "a still finger keeps the time of its last event";
    // The two moves of the frame add up: (4, 0) and (0, 20) give (4, 20).
    hand.MoveTo(Vector2{15, 10}).MoveTo(Vector2{15, 30});
    expectNext(TouchPhase::Moved, {4, 20});
    hand.Lift();
    expectNext(TouchPhase::Ended, {});

    // Down and up in one frame show only as `Ended`. The contact lifted in the frame before is
    // gone by then, so one touch is listed.
    hand.Hold(Vector2{10, 10}, 0);
    expectNext(TouchPhase::Ended, {});
    app.Step();
    EXPECT_THAT(Touches::Active(), IsEmpty());
}

TEST(Touches, TheHistoryIsBoundedButLosesNothingOfTheFrameAndEndsWithItsLastUser) {
    Testing::TestApplication app;
    Subscription first = Touches::Track();
    Subscription second = Touches::Track();
    Hand hand;
    // The move is spread over 240 events, which with the press makes 241 in a single frame, far
    // above the usual 64.
    hand.Press(Vector2{0, 0}).MoveTo(Vector2{240, 0}, 1);
    app.Step(1);
    EXPECT_EQ(AllEvents().size(), 241u) << "a stalled frame";

    first.End();
    // The lift is the only event of its frame, so the limit is back at 64 and the oldest events
    // go. The second token alone keeps the history alive.
    app.Play(hand.Lift());
    ASSERT_EQ(AllEvents().size(), Touches::kHistoryLength);
    EXPECT_EQ(AllEvents().back().phase, TouchPhase::Ended);

    second.End();
    app.Tap(Vector2{1, 1});
    EXPECT_THAT(AllEvents(), IsEmpty());
}

TEST(Touches, LosingTheFocusOrALiftCancelsTheFinger) {
    Testing::TestApplication app;
    const Subscription tracking = Touches::Track();
    Hand hand;
    // The second press comes without a lift, so the first contact is cancelled before a new one
    // begins.
    app.Play(hand.Press(Vector2{1, 1}).Press(Vector2{2, 2}));
    EXPECT_THAT(PhasesOf(AllEvents()),
                ElementsAre(TouchPhase::Began, TouchPhase::Cancelled, TouchPhase::Began));

    // Losing the focus ends the contact. The move and the lift that follow belong to no finger
    // that is down and leave no entry.
    hand.Send(LifeEvent::FocusLost).Wait(1).Send(LifeEvent::FocusGained).MoveTo(Vector2{3, 3}).Lift();
    app.Play(hand);
    EXPECT_THAT(PhasesOf(AllEvents()), ElementsAre(TouchPhase::Began, TouchPhase::Cancelled,
                                                   TouchPhase::Began, TouchPhase::Cancelled));
}

}  // namespace
}  // namespace Engine
