/*
 * Tries the stock templates as a player meets them: how a button looks while pressed, what happens
 * when a handler destroys the scene during a gesture, and how the controls look together. Pictures
 * are compared with each other or searched for the accent colour at places where it must or must
 * not be. The controls are also called through empty references.
 */
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/tests/ControlFixture.h"
#include "engine/testing/Picture.h"

namespace Engine {
namespace {

using Testing::Picture;
using TemplatesTest = ControlFixture;

TEST_F(TemplatesTest, AButtonShrinksUnderTheFingerYetClicksAtItsVeryEdge) {
    Load("{name: Ok, template: Ui/Button.template}");
    Note(app.Find<Button>("Canvas/Ok").OnClick(), "click");
    const Picture resting = Picture::Take();

    Hand hand;
    // The press is half a percent of the width from the left edge, which the shrinking button
    // draws away from. The lift at the same place must still click.
    app.Play(hand.Press({"Canvas/Ok", {0.005f, 0.5f}}));
    EXPECT_GT(Picture::Take().Differences(resting), 0);
    EXPECT_THAT(After(hand.Lift()), testing::ElementsAre("click"));
    EXPECT_EQ(Picture::Take().Differences(resting), 0);

    app.Play(hand.Press("Canvas/Ok"));
    // The button is hidden for the lift, so it must drop its pressed look by some way other than
    // the lift.
    Scenes::FindObject("Canvas/Ok")->SetActive(false);
    app.Play(hand.Lift());
    Scenes::FindObject("Canvas/Ok")->SetActive(true);
    EXPECT_EQ(Picture::Take().Differences(resting), 0) << "hidden while it was pressed";
}

TEST_F(TemplatesTest, AHandlerMayEndTheSceneInTheMiddleOfAGesture) {
    // Destroys the canvas from inside the control's own event and lets the hand play on, so the
    // control and the rest of the gesture must cope with its being gone. The check after it also
    // proves that the event came, since nothing else destroys the canvas.
    const auto endOn = [this](const auto& stream, const Hand& hand) {
        stream.Subscribe(Process(), [] { Scenes::FindObject("Canvas")->Destroy(); });
        app.Play(hand);
        EXPECT_FALSE(Scenes::FindObject("Canvas"));
    };
    const Vector2 middle = Vector2{540, 960} * kScale;
    const Vector2 aside = middle + Vector2{100, 100};

    Load("{name: It, template: Ui/Slider.template}");
    endOn(app.Find<Slider>("Canvas/It").Changes(), Hand().Drag(middle, aside));
    Load("{name: It, template: Ui/ScrollView.template}");
    endOn(app.Find<ScrollView>("Canvas/It").Changes(), Hand().Flick(middle, aside));
    Load("{name: It, template: Ui/InputField.template}");
    // The tap aside turns the composition into text, which is the change that ends the scene. The
    // "a" is then typed with no field left.
    endOn(app.Find<InputField>("Canvas/It").Changes(), Hand().Tap(middle).Compose("あ").Tap(aside).Type("a"));
    Load("{name: It, template: Ui/DropDown.template, DropDown: {options: [a, b]}}");
    // The second tap is 200 canvas units lower, on an option of the open list. It must be one not
    // yet chosen, or no change would be emitted.
    endOn(app.Find<DropDown>("Canvas/It").Changes(),
          Hand().Tap(middle).Tap(middle - Vector2{0, 200 * kScale}));
}

TEST_F(TemplatesTest, WritingToAControlThatIsMissingIsHarmless) {
    // A default `Ref` refers to nothing. Writes through it must do nothing and return, and a read
    // gives a plain answer, here false.
    Ref<Button>()->SetInteractable(false);
    Ref<Slider>()->SetValue(1);
    Ref<DropDown>()->SetOptions({"a"});
    Ref<InputField>()->SetText("a");
    Ref<ScrollView>()->SetNormalizedPosition(Axis::Vertical, 0);
    EXPECT_FALSE(Ref<Button>()->IsInteractable());
}

/// Leaves "Controls.png" for a person to look at.
TEST_F(TemplatesTest, AllOfThemOnOneScreen) {
    // "On" and "Off" are in quotes because YAML may read the bare words as true and false.
    Load(R"(
      {name: Ground, Image: {sprite: Ui/Background.png}},
      {name: Card, Rect: {inset: 40}, Image: {sprite: Ui/Rounded.png, color: $surface, corner: $cornerLarge}},
      {name: Close, template: Ui/QuietButton.template, Rect: {left: 80, top: 80}},
      {name: Ok, template: Ui/Button.template, Rect: {right: 80, top: 80}},
      {name: Barred, template: Ui/Button.template, Rect: {right: 80, top: 216}, Button: {interactable: false}},
      {name: "On", template: Ui/Toggle.template, Rect: {left: 80, top: 228}, Toggle: {on: true}},
      {name: "Off", template: Ui/Toggle.template, Rect: {left: 232, top: 228}},
      {name: Volume, template: Ui/Slider.template, Rect: {left: 80, right: 80, top: 360}, Slider: {value: 0.7}},
      {name: Silent, template: Ui/Slider.template, Rect: {left: 80, right: 80, top: 448}},
      {name: Empty, template: Ui/InputField.template, Rect: {left: 80, right: 80, top: 568},
       set: {Area/Placeholder: {Text: {text: 曲名で探す}}}},
      {name: Name, template: Ui/InputField.template, Rect: {left: 80, right: 80, top: 680}},
      {name: Level, template: Ui/DropDown.template, Rect: {left: 80, right: 80, top: 792},
       DropDown: {options: [すべて, ポップス, アニメ, クラシック, 和風, 電子音楽, ジャズ, オリジナル], index: 1}})");
    // The last word is left in composition, so the first picture shows unfinished text. The tap on
    // the drop-down then leaves the field and opens the list for the second.
    app.Play(Hand().Tap("Canvas/Name").Type("夜の").Compose("ていえん"));
    const Picture typing = Picture::Take();
    typing.Save("ControlsTyping");
    app.Tap("Canvas/Level");
    const Picture choosing = Picture::Take();
    choosing.Save("Controls");

    const Color jade{0x5F / 255.0f, 0xDD / 255.0f, 0xB9 / 255.0f};
    EXPECT_TRUE(choosing.Shows(Spot("Canvas/Ok", {0.1f, 0.5f}).position, jade));
    // A button that cannot be used must not have the accent colour where the usable one has it.
    EXPECT_FALSE(choosing.Shows(Spot("Canvas/Barred", {0.1f, 0.5f}).position, jade, 40));
    // The slider is at 0.7, so its fill covers 0.6 of the width and stops short of 0.8.
    EXPECT_TRUE(choosing.Shows(Spot("Canvas/Volume", {0.6f, 0.5f}).position, jade));
    EXPECT_FALSE(choosing.Shows(Spot("Canvas/Volume", {0.8f, 0.5f}).position, jade, 40));
}

}  // namespace
}  // namespace Engine
