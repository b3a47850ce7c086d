/*
 * Drives the buttons with simulated taps and time, and checks what they report and which faces can
 * be seen. The fixture loads one specimen scene for each test; two tests then load scenes of their
 * own. Streams are recorded before the input and read after time has been stepped, because a
 * two-faced button reports its click from the animation.
 */
#include <gmock/gmock.h>

#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/button/ElementView.h"
#include "ui/select/SelectableList.h"
#include "ui/select/SelectableStaticGroup.h"
#include "ui/select/StateSwitchGroup.h"
#include "ui/testing/Recorder.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;

// The tests find objects by path, such as Canvas/Decide, so a renamed node breaks them. The
// slider's minimum of -1 leaves room for the negative value that one test sets.
constexpr std::string_view kSpecimen = R"(
- name: Canvas
  Canvas:
  Group:
  Image: {sprite: Ui/Background.png}
  children:
    - name: Tabs
      template: Ui/Buttons/Tabs.template
      Rect: {top: 64}
      SelectableStaticGroup: {buttons: [./Main, ./Daily, ./Event]}
      children:
        - {name: Main, template: Ui/Buttons/Tab.template, set: {Label: {Text: {text: メイン}}}}
        - {name: Daily, template: Ui/Buttons/Tab.template, set: {Label: {Text: {text: デイリー}}}}
        - {name: Event, template: Ui/Buttons/Tab.template, set: {Label: {Text: {text: イベント}}}}
    - {name: Off, template: Ui/Buttons/Decide.template, Rect: {left: 100, top: 224}, ButtonStateSwitch: {state: false}}
    - {name: Decide, template: Ui/Buttons/Decide.template, Rect: {right: 100, top: 224}}
    - {name: QuietOff, template: Ui/Buttons/QuietDecide.template, Rect: {left: 100, top: 360}, ButtonStateSwitch: {state: false}}
    - {name: Quiet, template: Ui/Buttons/QuietDecide.template, Rect: {right: 100, top: 360}}
    - {name: Switch, template: Ui/Buttons/Switch.template, Rect: {left: 100, top: 536}}
    - {name: SwitchOff, template: Ui/Buttons/Switch.template, Rect: {left: 404, top: 536}, ButtonStateSwitch: {state: false}}
    - {name: Star, template: Ui/Buttons/IconSwitch.template, Rect: {right: 212, top: 536}}
    - {name: StarOff, template: Ui/Buttons/IconSwitch.template, Rect: {right: 100, top: 536}, ButtonStateSwitch: {state: false}}
    - {name: Chip, template: Ui/Buttons/Chip.template, Rect: {left: 100, top: 648}, set: {Label: {Text: {text: ポップス}}}}
    - {name: Chip2, template: Ui/Buttons/Chip.template, Rect: {left: 404, top: 648}, set: {Label: {Text: {text: クラシック}}}}
    - name: Volume
      template: Ui/Buttons/ValueSlider.template
      Rect: {top: 800}
      set: {Slider: {Slider: {minimum: -1, maximum: 10}}}
    - {name: News, template: Ui/Buttons/Element.template, Rect: {left: $margin, right: $margin, top: 952}}
    - name: List
      Rect: {left: $margin, right: $margin, top: 1176, height: 368}
      VerticalLayout: {spacing: $gapSmall}
      SelectableList: {panelPrefab: Ui/Buttons/Choice.template}
)";

class Buttons : public testing::Test, protected Zentile::Testing::Recorder {
protected:
    Buttons() {
        app.LoadScene(kSpecimen);
        app.StepFrames(2);
    }

    // Reduces each click to its state. The result is a reference that goes on filling, so a test
    // takes it before the taps and reads it after.
    const std::vector<bool>& RecordClicks(const TwoFacedButton& button) {
        return Record(button.OnClick().Map([](const TwoFacedButton::Click& click) { return click.state; }));
    }

    void TapAndWait(Spot spot) {
        app.Tap(spot);
        app.StepFor(0.5);
    }

    /// The faces of a two-faced button that can be seen.
    std::string FacesOf(const std::string& path) {
        std::string faces;
        for (const std::string face : {"Active", "Deactive"}) {
            // A face part-way through a fade counts as seen, so the result is "ActiveDeactive"
            // while both are above 0 and empty when neither is.
            if (app.Find<Group>(path + "/" + face).Alpha() > 0) faces += face;
        }
        return faces;
    }

    TestApplication app;
};

TEST_F(Buttons, TheShownFaceOfADecideButtonReportsItsClicksWithTheState) {
    auto& decide = app.Find<ButtonStateSwitch>("Canvas/Decide");
    const auto& clicks = RecordClicks(decide);
    const auto& states = Record(decide.OnChangeState());

    TapAndWait("Canvas/Decide");
    decide.SetState(true);
    decide.SetState(false);
    app.StepFor(0.2);
    EXPECT_EQ(FacesOf("Canvas/Decide"), "Deactive");
    TapAndWait("Canvas/Decide");
    // A press let go over another object is no click, so clicks stays at two.
    app.Play(Hand().Drag("Canvas/Decide", "Canvas/News"));

    EXPECT_THAT(clicks, ElementsAre(true, false));
    EXPECT_THAT(states, ElementsAre(true, false));
}

TEST_F(Buttons, QuickTapsAreAllReportedAndFlipAToggleEachTime) {
    const auto& clicks = RecordClicks(app.Find<ButtonStateSwitch>("Canvas/Decide"));
    const auto& flips = RecordClicks(app.Find<ButtonStateSwitch>("Canvas/Switch"));

    for (const char* path : {"Canvas/Decide", "Canvas/Switch"}) {
        app.Play(Hand().Tap(path).Wait(0.08).Tap(path).Wait(0.08).Tap(path));
        app.StepFor(0.5);
    }

    EXPECT_THAT(clicks, ElementsAre(true, true, true));
    // Each report carries the state before its flip: true to false, false to true, true to false,
    // so Deactive is left showing.
    EXPECT_THAT(flips, ElementsAre(true, false, true));
    EXPECT_EQ(FacesOf("Canvas/Switch"), "Deactive");
}

TEST_F(Buttons, AStateSetWhileInactiveShowsAtOnceOnReturn) {
    auto& decide = app.Find<ButtonStateSwitch>("Canvas/Decide");
    const auto& clicks = RecordClicks(decide);
    decide.GetObject().SetActive(false);
    decide.SetState(false);
    // Enabled plays the idle states outright, so the next check holds without a step of time. It
    // also listens to the animators anew, which is why the later tap is reported.
    decide.GetObject().SetActive(true);

    EXPECT_EQ(FacesOf("Canvas/Decide"), "Deactive");
    TapAndWait("Canvas/Decide");
    EXPECT_THAT(clicks, ElementsAre(false));
}

TEST_F(Buttons, TheFacesOfAGroupedSwitchFollowOnlyWhenOneComesToRest) {
    app.AddResource("Old.template", R"(
name: Old
Rect: {size: 200}
ButtonSwitch: {activeButton: Active, activeAnimator: Active, deactiveButton: Deactive, deactiveAnimator: Deactive}
children:
  - {name: Active, template: Ui/Buttons/Face.template}
  - {name: Deactive, template: Ui/Buttons/Face.template}
)");
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  StateSwitchGroup: {switches: [./A, ./B]}
  children:
    - {name: A, template: Old.template, Rect: {left: 0}}
    - {name: B, template: Old.template, Rect: {right: 0}}
)");
    app.StepFor(0.2);
    auto& group = app.Find<StateSwitchGroup>("Canvas");

    TapAndWait("Canvas/A");
    TapAndWait("Canvas/B");
    EXPECT_EQ(group.Selected(), 1);
    // Selecting B stored false in A, but a ButtonSwitch does not tell its animators, so A's active
    // face is still up.
    EXPECT_FALSE(app.Find<ButtonSwitch>("Canvas/A").State());
    EXPECT_EQ(FacesOf("Canvas/A"), "Active");

    // Enter on a face that does not match the state reports no click. The animation then reaches
    // ShowIdle, where CameToRest finds state false, hides Active and shows Deactive.
    app.Find<Animator>("Canvas/A/Active").Play("Enter");
    app.StepFor(0.5);
    EXPECT_EQ(FacesOf("Canvas/A"), "Deactive");

    // There are only switches 0 and 1, so 5 selects none: the group reads -1 and B is unselected
    // too.
    group.SetSelected(5);
    EXPECT_EQ(group.Selected(), -1);
    EXPECT_FALSE(app.Find<ButtonSwitch>("Canvas/B").State());
}

TEST_F(Buttons, TabsKeepOneSelectedAndShowIt) {
    auto& tabs = app.Find<SelectableStaticGroup>("Canvas/Tabs");
    const auto& changes = Record(tabs.OnChangeSelect());
    const auto lit = [&] {
        std::string marks;
        for (const auto& tab : tabs.Items())
            marks += tab->GetObject().Find("Selected")->Get<Group>()->Alpha() == 1 ? 'x' : '-';
        return marks;
    };

    tabs.SetSelected(0);
    tabs.SetSelected(0);
    app.Tap("Canvas/Tabs/Event");
    // A selected tab is not interactable, so the second tap changes nothing, just as the repeated
    // SetSelected(0) is reported once.
    app.Tap("Canvas/Tabs/Event");
    EXPECT_EQ(lit(), "--x");
    // An index beyond the tabs unselects all, yet is reported as it was given, 7 and not -1.
    tabs.SetSelected(7);
    EXPECT_EQ(lit(), "---");
    EXPECT_THAT(changes, ElementsAre(0, 2, 7));

    app.Find<Group>("Canvas").SetInteractable(false);
    // Selection is read from the tab's own flag, so a group above that refuses input does not make
    // it look selected.
    EXPECT_FALSE(tabs.Items()[0]->IsSelected());
}

TEST_F(Buttons, AListReportsEachClickOnceAndForgetsItsSelectionWhenRebuilt) {
    auto& list = app.Find<SelectableList>("Canvas/List");
    const auto& items = Record(list.OnCreateItem());
    const auto& changes = Record(list.OnChangeSelect());

    list.SetCount(3);
    list.SetSelected(0);
    list.SetSelected(0);
    app.Step();
    app.Tap(items.at(2).item->GetObject());
    EXPECT_FALSE(items[0].item->IsSelected());
    EXPECT_TRUE(items[2].item->IsSelected());

    list.SetCount(3);
    // Here, unlike the tabs, setting 0 twice is reported twice. The tap adds a single 2, and -1
    // stands for no selection after the rebuild.
    EXPECT_THAT(changes, ElementsAre(-1, 0, 0, 2, -1));
    EXPECT_EQ(list.GetObject().Children().size(), 3);
    // The record holds both builds: 0 to 2 are the old rows, so 5 is the new row with index 2.
    EXPECT_EQ(items.at(5).index, 2);
    EXPECT_FALSE(items[5].item->IsSelected());
}

TEST_F(Buttons, AListRefusesPanelsThatCannotBeSelected) {
    app.LoadScene("- {name: List, SelectableList: {panelPrefab: Ui/Button.template}}");
    EXPECT_THROW(app.Find<SelectableList>("List").SetCount(2), InvalidOperationError);
}

TEST_F(Buttons, PressEffectsFollowTheFingerButNotCode) {
    const auto& row = Record(app.Find<Animator>("Canvas/News").OnEntered());
    TapAndWait("Canvas/News");
    app.Find<Button>("Canvas/News").SetInteractable(false);
    TapAndWait("Canvas/News");
    // The second tap adds nothing: Push returns early on a disabled button, and Release then finds
    // no push to end.
    EXPECT_THAT(row, ElementsAre("Push", "Enter", "Idle"));

    const auto& chip = Record(app.Find<Animator>("Canvas/Chip").OnEntered());
    TapAndWait("Canvas/Chip");
    app.Find<Toggle>("Canvas/Chip").SetOn(false);
    // Idle follows Push on release, and Enter waits for the value to change. SetOn adds no Enter,
    // since the tap has used up the pushed flag.
    EXPECT_THAT(chip, ElementsAre("Push", "Idle", "Enter", "Idle"));
}

TEST_F(Buttons, ASlidersLabelRoundsDown) {
    // Rounding is downward and not toward zero, so -0.5 gives -1.
    for (const auto& [value, written] : {std::pair{2.9f, "2"}, {-0.5f, "-1"}}) {
        app.Find<Slider>("Canvas/Volume/Slider").SetValue(value);
        EXPECT_EQ(app.Find<Text>("Canvas/Volume/Value").GetText(), written);
    }
}

TEST_F(Buttons, Sheet) {
    auto& news = app.Find<ElementView>("Canvas/News");
    news.SetLabel("冬の譜面フェスティバルを開催します。みなさんの力作をお待ちしています");
    // The offset is given in seconds: 9 * 3600 is nine hours.
    news.SetDate(DateTime::FromCivil({2026, 12, 1, 9, 5}, 9 * 3600));
    EXPECT_EQ(app.Find<Text>("Canvas/News/Date").GetText(), "2026/12/01 9:05");

    auto& list = app.Find<SelectableList>("Canvas/List");
    const auto& items = Record(list.OnCreateItem());
    list.SetCount(3);
    for (int index = 0; const char* label : {"曲名順", "レベル順", "スコア順"})
        items.at(index++).item->GetObject().Find("Label")->Get<Text>()->SetText(label);
    list.SetSelected(1);
    app.Find<SelectableStaticGroup>("Canvas/Tabs").SetSelected(0);
    app.Find<Slider>("Canvas/Volume/Slider").SetValue(7);
    TapAndWait("Canvas/Chip");
    Picture::Take().Save("ui/buttons");
}

}  // namespace
}  // namespace Zentile
