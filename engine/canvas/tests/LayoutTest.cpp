/*
 * Checks where rows, columns, grids and content fits put their children, and when they do so
 * again. `Load` builds a scene around one object and steps the app once; a test then changes the
 * scene, steps again and compares `Places`. Layouts run within a step, so the expected places hold
 * only after it.
 */
#include <gmock/gmock.h>

#include "engine/canvas/layout/LinearLayout.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"

namespace Engine {
namespace {

using testing::ElementsAre;

class LayoutTest : public testing::Test {
protected:
    /// `object` is called "It" and lies on a canvas at half scale.
    void Load(const std::string& object) {
        app.Inject(ResizeEvent{{540, 960}});
        // The text goes on right after the object's name, so it has to start with a line break and
        // indent its fields by four spaces. It may also add siblings of "It".
        app.LoadScene("- name: Canvas\n  Canvas:\n  children:\n  - name: It" + object);
        app.Step();
    }

    /// "left,top widthxheight" of each active child, in units from the top-left corner of "It".
    std::vector<std::string> Places() {
        const Box outer = app.Find<Rect>("Canvas/It").WorldBounds();
        std::vector<std::string> places;
        for (const Object* child : Scenes::FindObject("Canvas/It")->Children()) {
            const Box box = child->Get<Rect>()->WorldBounds();
            // Two units make a pixel at half scale; rounding hides small float errors.
            const auto units = [](float pixels) { return std::lround(pixels * 2); };
            if (!child->IsActive()) continue;
            // World y grows upwards, so the distance from the top is taken between the upper
            // edges.
            places.push_back(fmt::format("{},{} {}x{}", units(box.min.x - outer.min.x),
                                         units(outer.max.y - box.max.y), units(box.Width()),
                                         units(box.Height())));
        }
        return places;
    }

    Testing::TestApplication app;
};

TEST_F(LayoutTest, ARowSharesWhatIsLeftAndFollowsItsChildren) {
    Load(R"(
    Rect: {size: [600, 100]}
    HorizontalLayout: {spacing: 10, padding: [20, 0, 30, 0], align: Right}
    children:
      - {name: Fixed, Rect: {size: [100, 40], pivot: TopRight}}
      - {name: Ground, Rect: {}, IgnoreLayout: {}}
      - {name: A, Rect: {}}
      - {name: B, Rect: {}}
)");
    // The padding leaves 550 of 600. Minus 100 for Fixed and two gaps of 10, A and B share 430,
    // 215 each. Ground ignores the layout and covers the whole rect without using up a gap.
    EXPECT_THAT(Places(), ElementsAre("20,30 100x40", "0,0 600x100", "130,0 215x100", "355,0 215x100"));

    Scenes::FindObject("Canvas/It/B")->SetActive(false);
    Scenes::FindObject("Canvas/It/A")->SetSiblingIndex(0);
    app.Step();
    // The inactive B takes neither room nor gap, so A gets 550 - 100 - 10 = 440. The places now
    // follow the new order of siblings.
    EXPECT_THAT(Places(), ElementsAre("20,0 440x100", "470,30 100x40", "0,0 600x100"));

    Scenes::FindObject("Canvas/It/A")->Destroy();
    app.Find<Rect>("Canvas/It/Fixed").SetSize(Axis::Horizontal, 50);
    app.Step();
    // Without a flexible child the spare room stays free and the alignment counts: 600 - 30 - 50 =
    // 520.
    EXPECT_THAT(Places(), ElementsAre("520,30 50x40", "0,0 600x100"));
}

TEST_F(LayoutTest, AChangeRunsOnlyTheLayoutsThatItReaches) {
    Load(R"(
    Rect: {size: [600, 100]}
    HorizontalLayout:
    children: [{name: A, Rect: {size: 100}}]
  - {name: Score, Text: {text: "0"}, ContentFit: {width: true}}
)");
    Rect& child = app.Find<Rect>("Canvas/It/A");
    // Moves the child away from its place by hand; the offset serves as a marker that lasts only
    // until its row is laid out again.
    child.SetAnchoredPosition(child.AnchoredPosition() + Vector2{30, 0});

    app.Find<Text>("Canvas/Score").SetText("1000");
    app.Step();
    // The other text's new length caused a layout, but not of this row, so the marker is still
    // there.
    EXPECT_THAT(Places(), ElementsAre("30,0 100x100"));

    app.Find<Rect>("Canvas/It").SetSize(Axis::Horizontal, 500);
    app.Step();
    // A new size of the row itself does run its layout, which puts the child back.
    EXPECT_THAT(Places(), ElementsAre("0,0 100x100"));
}

TEST_F(LayoutTest, NestedLayoutsAndWrappedTextSettleInOneFrame) {
    Load(R"(
    Rect: {top: 0, size: [440, 0]}
    VerticalLayout: {spacing: 10, padding: 20, align: Top}
    ContentFit: {height: true}
    children:
      - {name: Message, Text: {text: 一二三, fontSize: 100, wrap: true}}
      - name: Row
        HorizontalLayout: {spacing: 4}
        ContentFit: {width: true}
        children:
          - {name: Icon, Rect: {size: 80}}
          - {name: Count, Text: {text: 四五, fontSize: 50}}
)");
    // Message fills the inside, 440 - 2 * 20 = 400. Row is fitted to 80 + 4 + 100 = 184 and
    // centred at 20 + (400 - 184) / 2 = 128; its top is 20 + 120 + 10 = 150.
    EXPECT_THAT(Places(), ElementsAre("20,20 400x120", "128,150 184x80"));

    app.Find<Text>("Canvas/It/Message").SetText("一二三四五");
    app.Step();
    // Five characters of 100 units no longer fit into 400, so the text wraps, grows to 270 and
    // pushes the row down by 150, all in a single step.
    EXPECT_THAT(Places(), ElementsAre("20,20 400x270", "128,300 184x80"));
    // The height is 20 + 270 + 10 + 80 + 20 = 400 units, or 200 pixels, measured from the top edge
    // at 960.
    EXPECT_EQ(app.Find<Rect>("Canvas/It").WorldBounds(), (Box{{160, 760}, {380, 960}}));
}

TEST_F(LayoutTest, AFittedRectLeavesTheSpareHeightFreeOnEveryScreen) {
    Load(R"(
    Rect: {top: 0, size: [100, 0]}
    VerticalLayout:
    ContentFit: {height: true, spareHeight: 1000}
    children: [{name: Page, Rect: {height: 1200}}]
)");
    // The canvas is 1920 units high and 1000 are to stay free, so the page's 1200 are cut to 920.
    // On the taller screen it has 2400 units, of which 1400 may be used, and the page gets all it
    // wants.
    EXPECT_FLOAT_EQ(app.Find<Rect>("Canvas/It").Size().y, 920);
    app.Inject(ResizeEvent{{540, 1200}});
    app.Step();
    EXPECT_FLOAT_EQ(app.Find<Rect>("Canvas/It").Size().y, 1200);
}

TEST_F(LayoutTest, AGridHasAsManyColumnsAsFitOrSharesItsRect) {
    const std::string children =
        "\n    children: [{name: A, Rect: {}}, {name: B, Rect: {}}, {name: C, Rect: {}}]";
    Load(
        "\n    Rect: {size: [210, 0]}\n    GridLayout: {cell: [100, 50], spacing: 10}\n    ContentFit: "
        "{height: true}" +
        children);
    // Two cells and a gap need exactly 210, so a rect that only just fits still holds two columns.
    // Two rows make 50 + 10 + 50 = 110.
    EXPECT_THAT(Places(), ElementsAre("0,0 100x50", "110,0 100x50", "0,60 100x50"));
    EXPECT_FLOAT_EQ(app.Find<Rect>("Canvas/It").Size().y, 110);

    Load("\n    Rect: {size: 220}\n    GridLayout: {columns: 2, spacing: 20}" + children);
    // With the columns given, the cell's width follows from the rect: (220 - 20) / 2 = 100.
    EXPECT_THAT(Places(), ElementsAre("0,0 100x100", "120,0 100x100", "0,120 100x100"));
}

TEST_F(LayoutTest, WhatWasFilledWhileHiddenIsRightWhenShown) {
    Load("\n    active: false\n    Rect: {size: 100}\n    VerticalLayout:");
    // The rows are added while the parent is inactive, and a step passes before it is shown. Their
    // layout must still be done after activation, giving each half of the 100 units.
    for (int i = 0; i < 2; ++i) Scenes::FindObject("Canvas/It")->CreateChild("Row").Add<Rect>();
    app.Step();
    Scenes::FindObject("Canvas/It")->SetActive(true);
    app.Step();
    EXPECT_THAT(Places(), ElementsAre("0,0 100x50", "0,50 100x50"));
}

}  // namespace
}  // namespace Engine
