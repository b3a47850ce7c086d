/*
 * Switches toggles by tap and by code and checks the log along with the objects that show the
 * state. A lone toggle flips, while those of a group pass the choice between them.
 */
#include "engine/controls/Toggle.h"

#include "engine/controls/tests/ControlFixture.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using ToggleTest = ControlFixture;

TEST_F(ToggleTest, FlipsByTapAndByCode) {
    Load("{name: Clap, template: Ui/Toggle.template, Toggle: {on: true}}");
    Toggle& toggle = app.Find<Toggle>("Canvas/Clap");
    Note(toggle.Values(), "value {}");
    Note(toggle.Changes(), "change {}");
    // The toggle is on already, so this logs nothing. The one entry comes from subscribing to
    // `Values`, which `Changes` does not do.
    toggle.SetOn(true);
    EXPECT_THAT(Taken(), ElementsAre("value true"));

    EXPECT_THAT(After(Hand().Tap("Canvas/Clap")), ElementsAre("value false", "change false"));
    EXPECT_FALSE(Scenes::FindObject("Canvas/Clap/On")->IsActive());
    EXPECT_TRUE(Scenes::FindObject("Canvas/Clap/Off")->IsActive());

    // This bars taps but not writes from code.
    toggle.SetInteractable(false);
    EXPECT_THAT(After(Hand().Tap("Canvas/Clap")), IsEmpty());
    toggle.SetOn(true);
    EXPECT_THAT(Taken(), ElementsAre("value true", "change true"));
}

TEST_F(ToggleTest, OneOfAGroupStaysOn) {
    Load(R"({name: A, template: Ui/Toggle.template, Rect: {left: 0}, Toggle: {group: Canvas, on: true}},
            {name: B, template: Ui/Toggle.template, Rect: {right: 0}, Toggle: {group: Canvas}},
            {name: Free, template: Ui/Toggle.template, Toggle: {on: true}})");
    for (const std::string name : {"A", "B", "Free"})
        Note(app.Find<Toggle>("Canvas/" + name).Changes(), name + " {}");
    // A goes off before B goes on, so no listener hears of two that are on. Free names no group
    // and stays silent.
    EXPECT_THAT(After(Hand().Tap("Canvas/B")), ElementsAre("A false", "B true"));
    EXPECT_THAT(After(Hand().Tap("Canvas/B")), IsEmpty());
}

}  // namespace
}  // namespace Engine
