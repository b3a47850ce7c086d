/*
 * Drags, flicks and wheels a view whose content is 2000 units longer than its viewport, and checks
 * where the content comes to rest and which events are logged. Distances are in canvas units, and
 * `At` turns them into places on the screen. `Scrolled` is 0 at the top and 2000 at the bottom,
 * while the normalized position runs the other way, from 1 down to 0. Stepping the application
 * after a gesture lets glides and springs run out.
 */
#include "engine/controls/ScrollView.h"

#include "engine/controls/tests/ControlFixture.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr Axis kDown = Axis::Vertical;

/// 3000 units of content behind a viewport of 1000.
class ScrollViewTest : public ControlFixture {
protected:
    ScrollViewTest() { Open(""); }

    void Open(std::string_view fields) {
        Load(fmt::format(
            R"({{name: View, template: Ui/ScrollView.template, Rect: {{size: 1000}}, ScrollView: {{{}}},
                             set: {{Viewport/Content: {{Rect: {{height: 3000}}}}}}}})",
            fields));
        view = app.Find<ScrollView>("Canvas/View");
    }

    /// So many canvas units above the middle of the view.
    static Spot At(float y) { return Spot("Canvas/View").position + Vector2{0, y * kScale}; }
    float Scrolled() const { return view->Content()->AnchoredPosition().y; }

    Ref<ScrollView> view;
};

TEST_F(ScrollViewTest, ContentStaysUnderTheFingerAndEventsComeInOrder) {
    Note(view->OnPointerDown(), "down");
    Note(view->OnBeginDrag(), "begin");
    Note(view->Changes().Map([](Vector2 position) { return position.y; }), "{:.2f}");
    Note(view->OnPointerUp(), "up");
    Note(view->OnEndDrag(), "end");
    // The finger goes up by 500 of the 2000 units, so the position falls from 1 to 0.75.
    EXPECT_THAT(After(Hand().Drag(At(-200), At(300), 0)), ElementsAre("down", "begin", "0.75", "up", "end"));
    app.StepFor(0.5);
    EXPECT_THAT(Taken(), IsEmpty());
    EXPECT_NEAR(Scrolled(), 500, 0.01);

    // Writing 0 twice logs once. Code may also write a position beyond the ends, as 1.25 shows.
    view->SetNormalizedPosition(kDown, 0);
    view->SetNormalizedPosition(kDown, 0);
    view->SetNormalizedPosition(kDown, 1.25f);
    EXPECT_THAT(Taken(), ElementsAre("0.00", "1.25"));
}

TEST_F(ScrollViewTest, AFlickGlidesEquallyFarAtEveryFrameRateUntilAFingerStopsIt) {
    for (const double rate : {30.0, 60.0, 144.0}) {
        Open("");
        // The finger covers 200 units in 0.1 seconds and the glide adds about 800. Four seconds of
        // frames are enough for the speed to become exactly zero.
        app.Play(Hand().Flick(At(0), At(200), 0.1), 1 / rate);
        for (int frame = 0; frame < 4 * rate; ++frame) app.Step(1 / rate);
        EXPECT_NEAR(Scrolled(), 1000, 5) << rate;
        EXPECT_EQ(view->Velocity(), Vector2{});
    }
    // The press comes while the view still glides, and the content must stay where it was caught.
    app.Play(Hand().Flick(At(0), At(200)).Wait(0.1).Press(At(0)));
    const float caught = Scrolled();
    app.StepFor(0.5);
    EXPECT_EQ(Scrolled(), caught);

    Open("inertia: false");
    app.Play(Hand().Flick(At(0), At(200)).Wait(1));
    EXPECT_NEAR(Scrolled(), 200, 0.01);
}

TEST_F(ScrollViewTest, ATapThatStopsAFastGlidePressesNothing) {
    // The content is this long so that the faster flick does not run into its end.
    Load(R"({name: View, template: Ui/ScrollView.template, Rect: {size: 1000}, set: {Viewport/Content: {
                Rect: {height: 30000}, children: [{name: Row, Image: , Button: }]}}})");
    view = app.Find<ScrollView>("Canvas/View");
    Note(app.Find<Button>("Canvas/View/Viewport/Content/Row").OnClick(), "click");
    // After 0.2 seconds the glide is still fast, so the tap only stops it. The next tap finds the
    // view at rest and clicks, and so does one a full second after a flick, when the glide has
    // slowed.
    EXPECT_THAT(After(Hand().Flick(At(0), At(400), 0.1).Wait(0.2).Tap(At(0))), IsEmpty());
    EXPECT_EQ(view->Velocity(), Vector2{});
    EXPECT_THAT(After(Hand().Tap(At(0))), ElementsAre("click"));
    EXPECT_THAT(After(Hand().Flick(At(0), At(400), 0.1).Wait(1).Tap(At(0))), ElementsAre("click"));
}

TEST_F(ScrollViewTest, ElasticEndsYieldAndSpringBackAndHardOnesDoNot) {
    Hand hand;
    // The finger pulls 400 units past the top, but the content gives way by less than 200. The
    // hand stays pressed from one `Play` to the next until `Lift`.
    app.Play(hand.Press(At(400)).MoveTo(At(0), 0.2).Wait(0.5));
    EXPECT_THAT(Scrolled(), testing::AllOf(testing::Lt(-100), testing::Gt(-200)));
    app.Play(hand.MoveTo(At(400), 0.2));
    EXPECT_NEAR(Scrolled(), 0, 0.1) << "the way back is the way there";
    app.Play(hand.MoveTo(At(0), 0.1).Lift().Wait(1));
    EXPECT_EQ(Scrolled(), 0);
    // This flick is thrown at the other end, and the content must come to rest on it exactly.
    app.Play(Hand().Flick(At(-400), At(400), 0.05).Wait(1.5));
    EXPECT_EQ(Scrolled(), 2000);

    Open("ends: Hard");
    app.Play(hand.Press(At(400)).MoveTo(At(0), 0.2));
    EXPECT_EQ(Scrolled(), 0);
}

TEST_F(ScrollViewTest, TheWheelStopsAtTheEndsAndServesAHorizontalView) {
    // Two notches scroll 240 units, so one is 120. Five notches back would be 600, but the wheel
    // stops at the top without the give that a finger has.
    app.Play(Hand().Wheel(At(0), {0, -2}));
    EXPECT_EQ(Scrolled(), 240);
    app.Play(Hand().Wheel(At(0), {0, 5}));
    EXPECT_EQ(Scrolled(), 0);

    Open("vertical: false, horizontal: true");
    view->Content()->SetSize(Axis::Horizontal, 2200);
    view->SetNormalizedPosition(Axis::Horizontal, 0);
    EXPECT_NEAR(view->Content()->WorldBounds().min.x, view->Viewport()->WorldBounds().min.x, 0.01);
    // The content is 1200 units wider than the viewport, so one notch of 120 gives 0.1. The
    // vertical drag after it must move nothing on either axis.
    app.Play(Hand().Wheel(At(0), {0, -1}).Drag(At(0), At(300)));
    EXPECT_NEAR(view->NormalizedPosition(Axis::Horizontal), 0.1, 1e-5);
    EXPECT_EQ(Scrolled(), 0);
}

TEST_F(ScrollViewTest, ContentThatShrinksComesBackAndThenCannotBeMovedByCode) {
    view->SetNormalizedPosition(kDown, 0);
    // Content of 400 in a viewport of 1000 has no way to scroll, so it returns to the top from
    // 2000. From then on writes are ignored and the position reads 1.
    view->Content()->SetSize(kDown, 400);
    app.StepFor(1);
    EXPECT_EQ(Scrolled(), 0);

    Note(view->Changes(), "moved");
    view->SetNormalizedPosition(kDown, 0.3f);
    EXPECT_THAT(Taken(), IsEmpty());
    EXPECT_EQ(view->NormalizedPosition(kDown), 1);
}

TEST_F(ScrollViewTest, ASecondFingerTakesOverAndHidingEndsTheDrag) {
    Hand first(1);
    Hand second(2);
    app.Play(first.Press(At(0)).MoveTo(At(100)));
    app.Play(second.Press(At(-400)).MoveTo(At(-350)));
    app.Play(first.MoveTo(At(400)).Lift());
    // The first finger moved the content by 100 and the second by 50. What the first does after
    // the second has pressed counts for nothing, and its lift does not end the drag.
    EXPECT_NEAR(Scrolled(), 150, 0.01);
    EXPECT_TRUE(view->IsDragged());

    view->GetObject().SetActive(false);
    // The finger lifts while the view is hidden, so hiding must itself have ended the drag.
    app.Play(second.Lift());
    view->GetObject().SetActive(true);
    EXPECT_FALSE(view->IsDragged());
}

}  // namespace
}  // namespace Engine
