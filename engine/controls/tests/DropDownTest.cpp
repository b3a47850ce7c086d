/*
 * Plays taps, the back key and writes from code on a drop-down beside a button, and compares the
 * shared log of changes, clicks and back keys. What is absent from the log matters as much, since
 * a tap that closes the list must not reach what lies under it.
 */
#include "engine/controls/DropDown.h"

#include "engine/controls/Button.h"
#include "engine/controls/tests/ControlFixture.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DropDownTest : public ControlFixture {
protected:
    DropDownTest() {
        Load(R"({name: Ok, template: Ui/Button.template, Rect: {top: 0}},
                {name: Pick, template: Ui/DropDown.template, Mask: , DropDown: {options: [a, b, c, d, e, f], index: 1}})");
        pick = app.Find<DropDown>("Canvas/Pick");
        Note(pick->Changes(), "{}");
        Note(app.Find<Button>("Canvas/Ok").OnClick(), "ok");
        Note(Keys::OnBack(), "back");
    }

    static Spot Option(int index) {
        return fmt::format("Canvas/Pick/List/Window/Viewport/Content/{}", index);
    }
    std::string Label() { return app.Find<Text>("Canvas/Pick/Label").GetText(); }

    Ref<DropDown> pick;
};

TEST_F(DropDownTest, ATapOnAnOptionChoosesItAndTheSelectionStays) {
    // The first round goes from index 1 to 4 and logs it. The second chooses 4 again, which closes
    // the list but logs nothing.
    for (const auto& expected : {std::vector<std::string>{"4"}, {}}) {
        app.Tap("Canvas/Pick");
        EXPECT_EQ(After(Hand().Tap(Option(4))), expected);
        EXPECT_FALSE(pick->IsOpen());
        EXPECT_EQ(Label(), "e");
        EXPECT_EQ(Selection::Current(), Ref(pick->GetObject()));
    }
}

TEST_F(DropDownTest, ATapElsewhereOrTheBackKeyOnlyClosesTheList) {
    app.Tap("Canvas/Pick");
    EXPECT_THAT(After(Hand().Tap("Canvas/Ok")), IsEmpty());
    EXPECT_FALSE(pick->IsOpen());

    app.Tap("Canvas/Pick");
    EXPECT_THAT(After(Hand().Back()), IsEmpty());
    // With the list closed, the back key is heard by others again and the button clicks.
    EXPECT_THAT(After(Hand().Back().Tap("Canvas/Ok")), ElementsAre("back", "ok"));
}

TEST_F(DropDownTest, WritesClamp) {
    // Six options clamp 6 to 5, so the write of 5 after it is no change. Two options bring 5 down
    // to 1, and -1 becomes 0. With no options the index stays 0, so nothing more is logged, but
    // the label empties.
    pick->SetIndex(6);
    pick->SetIndex(5);
    pick->SetOptions({"x", "y"});
    EXPECT_EQ(Label(), "y");
    pick->SetIndex(-1);
    pick->SetOptions({});
    EXPECT_THAT(Taken(), ElementsAre("5", "1", "0"));
    EXPECT_EQ(Label(), "");
}

TEST_F(DropDownTest, ALongListOpensOnTheCanvasWithTheChoiceInSight) {
    pick->SetOptions(std::vector<std::string>(30, "x"));
    for (const float y : {-880.0f, 0.0f, 880.0f}) {
        app.Find<Rect>("Canvas/Pick").SetAnchoredPosition({0, y});
        pick->SetIndex(22);
        app.Tap("Canvas/Pick");
        const Box window = app.Find<Rect>("Canvas/Pick/List/Window").WorldBounds();
        EXPECT_EQ(window.Intersection(app.Find<Rect>("Canvas").WorldBounds()), window) << y;
        EXPECT_TRUE(window.Contains(Option(22).position)) << y;
        // Choosing 21 makes the next round's write of 22 a real move.
        app.Tap(Option(21));
        EXPECT_EQ(pick->Index(), 21) << y;
    }
}

}  // namespace
}  // namespace Engine
