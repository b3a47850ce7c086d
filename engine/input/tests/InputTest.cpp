/*
 * Plays gestures and keys into a whole test application and checks which handlers answer, and in
 * what order. The fixture loads a scene with two overlapping buttons, a draggable sheet with a
 * button on it, and an invisible cover above them all. Its streams write lines such as "Row down"
 * into one log, which `After` and `AfterOneFrame` hand over and empty. A full tap on a button
 * gives four lines (down, up, raw, click), so the tests that expect 8 lines expect two taps.
 */
#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/controls/Button.h"
#include "engine/controls/Draggable.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/input/HitTest.h"
#include "engine/input/Keys.h"
#include "engine/task/Waits.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Screen pixels per canvas unit in these tests: a way of 24 units is 12 pixels.
constexpr float kScale = 0.5f;

class InputTest : public testing::Test {
protected:
    InputTest() {
        app.Inject(ResizeEvent{Vector2{1080, 1920} * kScale});
        app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - {name: Left, Rect: {left: 0, size: 200}, Image: {padding: -20}, Button: }
    - {name: Right, Rect: {left: 200, size: 200}, Image: {padding: -20}, Button: }
    - name: Sheet
      Rect: {top: 0, height: 600}
      Image:
      Draggable: {takesSelection: false}
      children:
        - name: Row
          Rect: {size: 400}
          Button:
          children: [{name: Icon, Image: }]
- name: Cover
  Canvas: {order: 1}
  Group: {alpha: 0, takesTouches: false}
  Image:
)");
        for (const char* path : {"Canvas/Left", "Canvas/Right", "Canvas/Sheet/Row"})
            Listen(app.Find<Button>(path));
        Draggable& sheet = app.Find<Draggable>("Canvas/Sheet");
        Note(sheet.OnBeginDrag(), sheet, "begin");
        Note(sheet.OnDrag(), sheet, "drag");
        Note(sheet.OnEndDrag(), sheet, "end");
    }

    template <class T>
    void Note(const Stream<T>& stream, Component& source, std::string_view what) {
        // The line is put together when subscribing, so logging does not touch the source, which
        // some tests destroy in the middle of a tap.
        stream.Subscribe(source, [this, line = fmt::format("{} {}", source.GetObject().Name(), what)] {
            log.push_back(line);
        });
    }

    void Listen(Button& button) {
        Note(button.OnPointerDown(), button, "down");
        Note(button.OnPointerUp(), button, "up");
        Note(button.OnPointerClick(), button, "raw");
        Note(button.OnClick(), button, "click");
    }

    std::vector<std::string> After(const Hand& hand) {
        app.Play(hand);
        // Emptying the log here lets each expectation see only what its own gesture caused.
        return std::exchange(log, {});
    }

    std::vector<std::string> AfterOneFrame() {
        app.Step();
        return std::exchange(log, {});
    }

    // Declared before `app` and therefore destroyed after it, so handlers that run while the
    // application is torn down still find a log.
    std::vector<std::string> log;
    Testing::TestApplication app;
};

TEST_F(InputTest, ATapSelectsThenGoesDownUpAndClicks) {
    Button& row = app.Find<Button>("Canvas/Sheet/Row");
    // The check runs inside the down handler, which proves that the selection comes before
    // `PointerDown`. The tap lands on the icon, yet the button above it in the hierarchy is what
    // gets selected.
    row.OnPointerDown().Subscribe(row, [&] { EXPECT_EQ(Selection::Current(), Ref(row.GetObject())); });
    EXPECT_THAT(After(Hand().Tap("Canvas/Sheet/Row/Icon")),
                ElementsAre("Row down", "Row up", "Row raw", "Row click"));

    app.Tap(Vector2{500, 10});
    EXPECT_FALSE(Selection::Current());
}

TEST_F(InputTest, WhatKeepsAClickFromComing) {
    EXPECT_THAT(After(Hand().Drag("Canvas/Left", "Canvas/Right")), ElementsAre("Left down", "Left up"));
    EXPECT_THAT(After(Hand().Press("Canvas/Left").Wait(0.1).Cancel()), ElementsAre("Left down", "Left up"));

    Group& group = Scenes::FindObject("Canvas")->Add<Group>();
    // A group that is not interactable holds back `OnClick` and the selection, but the pointer
    // events still arrive.
    group.SetInteractable(false);
    EXPECT_THAT(After(Hand().Tap("Canvas/Right")), ElementsAre("Right down", "Right up", "Right raw"));
    EXPECT_FALSE(Selection::Current());
    group.SetInteractable(true);

    app.Find<Button>("Canvas/Left").SetEnabled(false);
    EXPECT_THAT(After(Hand().Tap("Canvas/Left")), IsEmpty());

    app.Find<Group>("Cover").SetTakesTouches(true);
    EXPECT_THAT(After(Hand().Tap("Canvas/Right")), IsEmpty()) << "an invisible blocker";
}

TEST_F(InputTest, WhatHasJustAppearedTakesNoPressAndWhatStoodThereTakesItAtOnce) {
    DoubleTapGuard::SetSeconds(0.4);
    Object& row = *Scenes::FindObject("Canvas/Sheet/Row");
    Group& group = row.Parent()->Add<Group>();
    const std::function<void()> appearances[] = {
        [&] { row.SetActive(false), row.SetActive(true); },
        [&] { group.SetInteractable(false), group.SetInteractable(true); },
        [&] { app.Find<Canvas>("Canvas").SetEnabled(false), app.Find<Canvas>("Canvas").SetEnabled(true); },
        [&] { row.Parent()->MarkAppeared(); }};
    for (const auto& appear : appearances) {
        // Longer than the guard's 0.4 seconds, so nothing is left over from the round before.
        app.StepFor(0.5);
        appear();
        // Both taps fall within the guard's time and are swallowed. After the further wait below,
        // two quick taps both count, which gives 2 x 4 = 8 lines.
        EXPECT_THAT(After(Hand().Tap("Canvas/Sheet/Row").Wait(0.2).Tap("Canvas/Sheet/Row")), IsEmpty());
        EXPECT_THAT(After(Hand().Wait(0.1).Tap("Canvas/Sheet/Row").Tap("Canvas/Sheet/Row")), SizeIs(8));
    }

    row.Parent()->MarkAppeared();
    EXPECT_THAT(After(Hand().Tap("Canvas/Left")), SizeIs(4)) << "it has stood there all the time";
    // The row is still guarded, so no "Row down" comes first, but the press can become a drag of
    // the sheet all the same.
    EXPECT_EQ(After(Hand().Drag("Canvas/Sheet/Row", "Canvas/Left")).front(), "Sheet begin");
}

TEST_F(InputTest, WhatATapHasLaidBareTakesNoSecondTapAndAllElseTakesIt) {
    DoubleTapGuard::SetSeconds(0.4);
    app.StepFor(0.5);
    Group& cover = app.Find<Group>("Cover");
    // Lets the cover swallow a tap at the given place and then stop taking touches, so that what
    // lies under that place is laid bare by the tap.
    const auto uncover = [&](const char* under) {
        cover.SetTakesTouches(true);
        EXPECT_THAT(After(Hand().Tap(under)), IsEmpty());
        cover.SetTakesTouches(false);
    };
    uncover("Canvas/Left");
    EXPECT_THAT(After(Hand().Tap("Canvas/Left").Wait(0.1).Tap("Canvas/Left")), IsEmpty());
    EXPECT_THAT(After(Hand().Tap("Canvas/Right").Tap("Canvas/Right")), SizeIs(8)) << "it lay elsewhere";
    EXPECT_THAT(After(Hand().Wait(0.2).Tap("Canvas/Left")), SizeIs(4));

    uncover("Canvas/Left");
    // Read before the two buttons change places, so the tap below lands where `Left` was laid bare
    // but meets `Right`, which has moved there.
    const Vector2 place = Spot("Canvas/Left").position;
    Rect& left = app.Find<Rect>("Canvas/Left");
    Rect& right = app.Find<Rect>("Canvas/Right");
    const Vector2 next = right.AnchoredPosition();
    right.SetAnchoredPosition(left.AnchoredPosition());
    left.SetAnchoredPosition(next);
    EXPECT_THAT(After(Hand().Tap(place)), SizeIs(4)) << "it has been scrolled there";
}

TEST_F(InputTest, WhatAFingerThatRestedHasLaidBareTakesNoTapEither) {
    DoubleTapGuard::SetSeconds(0.4);
    app.StepFor(0.5);
    Group& cover = app.Find<Group>("Cover");
    cover.SetTakesTouches(true);
    Hand resting = Hand().Press("Canvas/Left");
    // The finger rests for longer than the guard's 0.4 seconds and another one taps meanwhile, so
    // neither the time of the press nor the latest tap alone could explain the guarded place. What
    // counts is the lift.
    app.StepFor(0.5);
    After(Hand(1).Tap("Canvas/Right"));
    After(resting.Lift());
    cover.SetTakesTouches(false);
    EXPECT_THAT(After(Hand().Tap("Canvas/Left")), IsEmpty());
}

TEST_F(InputTest, WhatLiesUnderItsNeighboursEdgeTakesAPressBesideIt) {
    DoubleTapGuard::SetSeconds(0.4);
    app.StepFor(0.5);
    // 0.95 of the width of `Left` is 190 units. The padding of -20 lets `Right`, which begins at
    // 200, be hit from 180 on, so this point belongs to both buttons.
    const Vector2 joint = Spot("Canvas/Left", {0.95f, 0.5f}).position;
    EXPECT_THAT(After(Hand().Tap(joint).Tap("Canvas/Left")), SizeIs(8));
}

TEST_F(InputTest, PaddedNeighboursAreBothHitAndTheUpperOneIsPressed) {
    const Vector2 joint = Spot("Canvas/Left", {0.95f, 0.5f}).position;
    std::vector<std::string> names;
    // The hits come uppermost first, and `Right` is the later sibling.
    for (const Graphic* hit : HitTest::At(joint)) names.push_back(hit->GetObject().Name());
    EXPECT_THAT(names, ElementsAre("Right", "Left"));
    EXPECT_THAT(After(Hand().Press(joint)), ElementsAre("Right down"));
}

TEST_F(InputTest, APointerChangesOnceAFrameButOtherFingersDoNotWait) {
    // All four changes of this finger happen within 2 milliseconds, yet they are dealt out one to
    // a frame: down, up, down, up. The second finger's press still arrives in the first frame.
    Hand().Hold("Canvas/Left", 0.001).Hold("Canvas/Right", 0.001);
    Hand(1).Press("Canvas/Sheet/Row");
    EXPECT_THAT(AfterOneFrame(), ElementsAre("Left down", "Row down"));
    EXPECT_THAT(AfterOneFrame(), ElementsAre("Left up", "Left raw", "Left click"));
    EXPECT_THAT(AfterOneFrame(), ElementsAre("Right down"));
    EXPECT_THAT(AfterOneFrame(), ElementsAre("Right up", "Right raw", "Right click"));
}

TEST_F(InputTest, TwoFingersThatLeaveAButtonInOneFrameClickItOnce) {
    Hand(0).Tap("Canvas/Left");
    // Both lifts fall into one frame: the first brings the click, the second only its "up". Below,
    // a start 0.02 seconds later separates the lifts, and both click.
    EXPECT_THAT(After(Hand(1).Tap("Canvas/Left")),
                ElementsAre("Left down", "Left down", "Left up", "Left raw", "Left click", "Left up"));
    Hand(0).Tap("Canvas/Left");
    EXPECT_THAT(After(Hand(1).Wait(0.02).Tap("Canvas/Left")), testing::Contains("Left click").Times(2));
}

TEST_F(InputTest, AFingerThatRollsClicksAndOnlyALongerWayIsTheDragOfAnAncestor) {
    const Vector2 start = Spot("Canvas/Sheet/Row").position;
    // The thresholds are in canvas units and the ways in pixels. For a finger, 23.5 units are
    // 11.75 pixels and still a click, while 24.5 units are 12.25 pixels and a drag. For the mouse
    // the two ways are 4.75 and 5.25 pixels.
    for (const auto [finger, units] : {std::pair(std::int64_t{0}, 24), {FingerEvent::kMouse, 10}}) {
        SCOPED_TRACE(finger);
        Hand hand(finger);
        EXPECT_THAT(After(hand.Drag(start, start + Vector2{(units - 0.5f) * kScale, 0})),
                    ElementsAre("Row down", "Row up", "Row raw", "Row click"));

        // The row gets its "up" before the sheet begins, and no click, because the drag has taken
        // the pointer from it.
        EXPECT_THAT(After(hand.Press(start).MoveTo(start + Vector2{(units + 0.5f) * kScale, 0})),
                    ElementsAre("Row down", "Row up", "Sheet begin", "Sheet drag"));
        EXPECT_THAT(AfterOneFrame(), IsEmpty());
        EXPECT_THAT(After(hand.MoveTo(start).Lift()), ElementsAre("Sheet drag", "Sheet end"));
    }
}

TEST_F(InputTest, AButtonMayDestroyItselfAtAnyMomentOfATap) {
    Button& left = app.Find<Button>("Canvas/Left");
    // The fixture subscribed first, so "Left down" is logged before the button goes. After that
    // neither "up" nor a click may reach it.
    left.OnPointerDown().Subscribe(left, [&] { left.GetObject().Destroy(); });
    EXPECT_THAT(After(Hand().Tap("Canvas/Left")), ElementsAre("Left down"));
    EXPECT_FALSE(Selection::Current());

    Button& right = app.Find<Button>("Canvas/Right");
    right.OnPointerClick().Subscribe(right, [&] { right.GetObject().Destroy(); });
    EXPECT_THAT(After(Hand().Tap("Canvas/Right")), ElementsAre("Right down", "Right up", "Right raw"));
}

TEST_F(InputTest, TheBackKeyGivesOneValueAFrameAndEveryPressKeepsItsStamp) {
    std::vector<double> stamps;
    Keys::OnPress().Subscribe(Process(), [&](const KeyPress& press) { stamps.push_back(press.time); });
    Keys::OnBack().Subscribe(Process(), [this] { log.push_back("back"); });

    // Two back keys in one frame give a single "back", while `OnPress` reports both with their own
    // stamps.
    EXPECT_THAT(After(Hand().At(0.002).Back().At(0.004).Back()), ElementsAre("back"));
    EXPECT_THAT(After(Hand().At(0.05).Key(KeyEvent::Key::Enter)), IsEmpty());
    EXPECT_THAT(stamps, ElementsAre(0.002, 0.004, 0.05));
}

TEST_F(InputTest, WhatComesInTheFrameOfABackKeyDoesNotHearIt) {
    // Each press adds another listener for the back key. On the second press the first listener
    // answers and the one just added does not, hence one "back" and not two.
    Keys::OnPress().Subscribe(
        Process(), [this] { Keys::OnBack().Subscribe(Process(), [this] { log.push_back("back"); }); });
    EXPECT_THAT(After(Hand().Back()), IsEmpty());
    EXPECT_THAT(After(Hand().Back()), ElementsAre("back"));
}

Task<> CountFrames(int& frames) {
    for (;; ++frames) co_await NextFrame();
}

TEST_F(InputTest, ASceneUnderAnotherGetsNoTouchOrBackKeyButGoesOn) {
    int frames = 0;
    Button& left = app.Find<Button>("Canvas/Left");
    {
        // Makes the home of the button current, so that the counting task belongs to the lower
        // scene and shows whether that scene goes on.
        const Home::Scope scope(left.TaskHome());
        Note(Keys::OnBack(), left, "back");
        CountFrames(frames);
    }
    Object& overlay = Object::Create("Overlay");
    overlay.Add<Canvas>();
    // `Right` moves to a resident object outside the scene, which must go on taking touches while
    // another scene lies on top.
    Scenes::FindObject("Canvas/Right")->SetParent(overlay);
    overlay.MakeResident();

    Hand held(1);
    EXPECT_THAT(After(held.Press("Canvas/Left")), ElementsAre("Left down"));
    Scene& above = Scenes::Add(std::make_unique<Scene>("Above"));
    // The press began before the scene above was added, so the button is released, but without a
    // click.
    EXPECT_THAT(After(held.Lift()), ElementsAre("Left up")) << "it must not stay pressed";
    const int framesBefore = frames;
    EXPECT_THAT(After(Hand().Tap("Canvas/Left").Back()), IsEmpty());
    EXPECT_GT(frames, framesBefore);
    EXPECT_THAT(After(Hand().Tap("Overlay/Right")), testing::Contains("Right click"));

    Scenes::End(above);
    EXPECT_THAT(After(Hand().Tap("Canvas/Left").Back()),
                ElementsAre("Left down", "Left up", "Left raw", "Left click", "Left back"));
}

}  // namespace
}  // namespace Engine
