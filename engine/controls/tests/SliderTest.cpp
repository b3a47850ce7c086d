/*
 * Presses and drags a slider of whole numbers from 0 to 10 and compares the order in which values
 * and pointer events are logged. `At` names a place by its fraction of the way, so 0.9 stands for
 * the value 9 until the range changes.
 */
#include "engine/controls/Slider.h"

#include "engine/controls/tests/ControlFixture.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SliderTest : public ControlFixture {
protected:
    SliderTest() {
        Load(
            "{name: Volume, template: Ui/Slider.template, Slider: {maximum: 10, value: 4, wholeNumbers: "
            "true}}");
        slider = app.Find<Slider>("Canvas/Volume");
        Note(slider->Values(), "{}");
        Note(slider->OnPointerDown(), "down");
        Note(slider->OnBeginDrag(), "begin");
        Note(slider->OnEndDrag(), "end");
    }

    static Spot At(float fraction) { return {"Canvas/Volume/Way", {fraction, 0.5f}}; }

    Ref<Slider> slider;
};

TEST_F(SliderTest, IsAtTheFingerBeforeItTellsOfThePress) {
    // `Values` gives the current value on subscribing, hence the 4.
    EXPECT_THAT(Taken(), ElementsAre("4"));
    Hand hand;
    // 0.68 of the way is 6.8, which rounds to 7. At 0.69 it is still 7, so only the drag is
    // logged.
    EXPECT_THAT(After(hand.Press(At(0.68f))), ElementsAre("7", "down"));
    EXPECT_THAT(After(hand.MoveTo(At(0.69f))), ElementsAre("begin"));
    EXPECT_THAT(After(hand.MoveTo(At(0.2f))), ElementsAre("2"));
    EXPECT_NEAR(Spot(slider->Handle()->GetObject()).position.x, At(0.2f).position.x, 0.01);
    EXPECT_THAT(After(hand.MoveTo(Vector2{9999, 0}).Lift()), ElementsAre("10", "end"));

    slider->SetInteractable(false);
    // The pointer events still come, but the value does not follow.
    EXPECT_THAT(After(Hand().Drag(At(0.1f), At(0.5f))), ElementsAre("down", "begin", "end"));
}

TEST_F(SliderTest, ASecondFingerTakesTheHandle) {
    Hand first(1);
    app.Play(first.Press(At(0.1f)));
    app.Play(Hand(2).Press(At(0.9f)));
    app.Play(first.MoveTo(At(0.5f)));
    EXPECT_EQ(slider->Value(), 9);
}

TEST_F(SliderTest, WritesClampAndEmitOnlyRealChanges) {
    Taken();
    slider->SetValue(4);
    // 4.2 rounds back to 4. The wider range keeps the value too, yet the handle must move to 4 /
    // 20 = 0.2.
    slider->SetValue(4.2f);
    slider->SetRange(0, 20);
    EXPECT_THAT(Taken(), IsEmpty());
    EXPECT_NEAR(Spot(slider->Handle()->GetObject()).position.x, At(0.2f).position.x, 0.01);

    slider->SetValue(99);
    // 50 clamps to 20 again and logs nothing.
    slider->SetValue(50);
    slider->SetMaximum(8);
    slider->SetValue(std::nanf(""));
    // The minimum is now above the maximum of 8, and the minimum holds.
    slider->SetMinimum(9);
    EXPECT_THAT(Taken(), ElementsAre("20", "8", "0", "9"));
}

}  // namespace
}  // namespace Engine
