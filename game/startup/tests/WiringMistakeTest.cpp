/*
 * Checks that mistakes in wiring a scene are reported with the name of the field, path or
 * component at fault, while the calls themselves carry on. The fixture loads a scene that leaves
 * out the optional `close` button. Each test makes one kind of mistake and, where an error is due,
 * compares it with `TakeErrors` or with what the tap throws.
 */
#include <gmock/gmock.h>

#include "audio/effects/SoundEffectController.h"
#include "core/sound/SoundVolumeProperty.h"
#include "engine/content/Registration.h"
#include "engine/controls/Button.h"
#include "engine/testing/TestApplication.h"
#include "ui/popup/Popup.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

struct CarelessFlow final : Component {
    void Describe(Fields& fields) override {
        fields.Required("buy", buy);
        fields.Optional("close", close);
    }

    Ref<Button> buy;
    Ref<Button> close;
};
const Registration<CarelessFlow> registration;

class WiringMistakeTest : public testing::Test {
protected:
    WiringMistakeTest() {
        app.LoadScene(R"(
- name: Flow
  CarelessFlow: {buy: Canvas/Buy}
  SoundEffectController: {effectTrack: Audio/CommonEffects.asset}
- {name: Canvas, Canvas: , children: [{name: Buy, template: Ui/Button.template}]}
)");
        // The component exists only once the scene is loaded, so the reference is fetched after
        // it.
        flow = app.Find<CarelessFlow>("Flow");
    }

    Engine::Testing::TestApplication app;
    Ref<CarelessFlow> flow;
};

TEST_F(WiringMistakeTest, AwaitingAnUnsetOptionalButton) {
    // The error still names the field `close`, although a filter stands between the button and the
    // wait.
    flow->close->OnClick().Filter([] { return true; }).First();
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("Button 'close' of 'Flow' is awaited")));
}

TEST_F(WiringMistakeTest, AnUnsetOptionalButtonMayBeSetUpAndBeOneWayOfSeveral) {
    flow->close->SetInteractable(false);
    flow->close->OnClick().Subscribe(*flow, [] {});
    // The merged wait ends with whichever button is clicked first, so the unset one does not hold
    // it up.
    const Task<> either = Merge(flow->close->OnClick(), flow->buy->OnClick()).First();
    app.Tap("Canvas/Buy");
    EXPECT_EQ(either.Status(), TaskStatus::Done);
}

TEST_F(WiringMistakeTest, CallingThroughAMisspeltPath) {
    EXPECT_FALSE(Scenes::FindObject("Canvas/Typo"));
    // The line above only tests the result, while this one and the next call through it. The two
    // expected errors belong to those calls, and the second also names the object at which its
    // search began.
    EXPECT_FALSE(Scenes::FindObject("Canvas/Typo")->Get<Popup>()->IsVisible());
    Scenes::FindObject("Canvas")->Find("Buy/Lable")->SetActive(false);
    EXPECT_THAT(app.TakeErrors(),
                ElementsAre(HasSubstr("'Canvas/Typo'"), HasSubstr("'Buy/Lable' below 'Canvas'")));
}

TEST_F(WiringMistakeTest, ReadingAResidentThatWasNeverCreated) {
    // The value is of no interest; the reading itself reports the error.
    SoundVolumeProperty::BackgroundVolumeLevel();
    EXPECT_THAT(app.TakeErrors(),
                ElementsAre(AllOf(HasSubstr("resident"), HasSubstr("SoundVolumeProperty"))));
}

TEST_F(WiringMistakeTest, AMisspeltSoundEffect) {
    app.Find<SoundEffectController>("Flow").PlayBy("Decied");
    EXPECT_THAT(app.TakeErrors(), ElementsAre(HasSubstr("'Decied'")));
}

TEST_F(WiringMistakeTest, TappingAnInactiveButton) {
    flow->buy->GetObject().SetActive(false);
    EXPECT_THAT([&] { app.Tap("Canvas/Buy"); }, ThrowsMessage<ArgumentError>(HasSubstr("'Canvas/Buy'")));
}

TEST_F(WiringMistakeTest, WhatWasDestroyedStaysHarmless) {
    const Ref<Object> canvas = Scenes::FindObject("Canvas");
    canvas->Destroy();
    // The button is looked up through a reference to a destroyed object, and the whole chain has
    // to pass without effect.
    canvas->Find("Buy")->Get<Button>()->SetInteractable(false);
    // A wait on a destroyed button ends as dropped instead of staying open for a click that cannot
    // come.
    EXPECT_EQ(flow->buy->OnClick().First().Status(), TaskStatus::Dropped);
}

TEST_F(WiringMistakeTest, AFailedHandlerNamesItsComponent) {
    flow->buy->OnClick().Subscribe(*flow, []() -> Task<> {
        throw Error("no money");
        // Never reached, but it makes the lambda a coroutine. Without it the error would leave the
        // call directly instead of failing the returned task.
        co_return;
    });
    app.Tap("Canvas/Buy");
    EXPECT_THAT(app.TakeErrors(),
                ElementsAre(HasSubstr("CarelessFlow that nobody awaited failed: no money")));
}

}  // namespace
}  // namespace Zentile
