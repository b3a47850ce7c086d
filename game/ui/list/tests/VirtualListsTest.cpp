/*
 * Checks three lists that create elements only around the visible window: one with several kinds
 * of cell, a grid and a snapping list. Each test calls `Load` first, which builds a scene around
 * the list's own text and points `view` at its scroll view. The helpers then move the content
 * through `view` and read back which elements exist and where they lie. Expected positions follow
 * from the paddings, strides and spacing in that text.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"
#include "ui/list/DiscreteScrollList.h"
#include "ui/list/ScrollGridLayoutList.h"
#include "ui/list/ScrollMultiList.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Kind 0 takes 100 and kind 1 takes 300 along the scroll. The cell itself is 100 long, so `Back`
// puts it 200 into the longer stride.
constexpr std::string_view kTwoKinds = R"(ScrollMultiList: {headerPadding: 20, footerPadding: 20, spacing: 10,
        replicas: [{prefab: Cell.template, stride: 100}, {prefab: Cell.template, stride: 300, alignment: Back}]})";

class VirtualListsTest : public testing::Test {
protected:
    // The scene text goes through `fmt::format`, so its own braces are doubled. `list` is passed
    // in as an argument and keeps single ones. The content starts with no height, and the list
    // under test gives it its length.
    template <class List>
    List& Load(Vector2 size, std::string_view list) {
        app.AddResource("Cell.template", "{name: Cell, Rect: {size: 100}}");
        app.LoadScene(fmt::format(R"(
- name: Canvas
  Canvas:
  children:
    - name: List
      Rect: {{size: [{}, {}]}}
      Image:
      ScrollView: {{content: ./Content, horizontal: true, ends: Open}}
      {}
      children: [{{name: Content, Rect: {{top: 0, height: 0, left: 0, right: 0, pivot: TopLeft}}}}]
)",
                                  size.x, size.y, list));
        view = app.Find<ScrollView>("Canvas/List");
        app.Step();
        return app.Find<List>("Canvas/List");
    }

    float WindowStart(Direction direction = Direction::Vertical) const {
        return ScrollViewSupport::GetWindow(*view, direction).start;
    }

    // Moving the window right means moving the content left, while moving it down means moving the
    // content up; hence the one minus sign. The step lets the list react before anything is read.
    void ScrollTo(Vector2 start) {
        view->Content()->SetAnchoredPosition({-start.x, start.y});
        app.Step();
    }

    std::vector<std::string> Alive() const {
        std::vector<std::string> names;
        for (const Object* element : view->Content()->GetObject().Children())
            names.push_back(element->Name());
        return names;
    }

    /// The top-left corner of an element, rightwards and downwards from the content's.
    Vector2 CornerOf(std::string_view name) const {
        const auto& elements = view->Content()->GetObject().Children();
        const auto found = std::ranges::find(elements, name, &Object::Name);
        // No expected corner is negative, so an absent element fails the comparison instead of
        // crashing the test.
        if (found == elements.end()) return {-1, -1};
        const Vector2 way = (*found)->Get<Rect>()->WorldCorners()[1] - view->Content()->WorldCorners()[1];
        return {std::round(way.x), std::round(-way.y)};
    }

    Testing::TestApplication app;
    Ref<ScrollView> view;
};

TEST_F(VirtualListsTest, CellsOfSeveralLengthsExistWhileTheWindowTouchesThem) {
    Load<ScrollMultiList>({600, 310}, kTwoKinds).SetItems({0, 1, 0});
    // 20 + 100 + 10 + 300 + 10 + 100 + 20 = 560. The elements cover 20..120, 130..430 and
    // 440..540, so a window of 310 from 125 touches only the middle one.
    EXPECT_EQ(view->Content()->Size().y, 560);
    ScrollTo({0, 125});
    EXPECT_THAT(Alive(), ElementsAre("item 1(id:1)"));
    EXPECT_EQ(CornerOf("item 1(id:1)").y, 330);
    ScrollTo({0, 115});
    // The element that stayed comes first among the children and the new one is added behind it,
    // whatever their indices.
    EXPECT_THAT(Alive(), ElementsAre("item 1(id:1)", "item 0(id:0)"));
    ScrollTo({0, 135});
    EXPECT_THAT(Alive(), ElementsAre("item 1(id:1)", "item 2(id:0)"));
    // A window past the end begins at the first element again.
    ScrollTo({0, 550});
    EXPECT_EQ(Alive().size(), 3);
}

TEST_F(VirtualListsTest, AnUnknownKindKeepsItsIndexAndItsSpacing) {
    ScrollMultiList& list = Load<ScrollMultiList>({600, 310}, kTwoKinds);
    // Kind 5 has no replica, so it becomes -1 and takes no length, but the spacing on both sides
    // of it stays: element 2 begins at 20 + 100 + 10 + 0 + 10 = 140.
    list.SetItems({0, 5, 0, 1, 1});
    EXPECT_THAT(list.Items(), ElementsAre(0, -1, 0, 1, 1));
    EXPECT_THAT(Alive(), ElementsAre("item 0(id:0)", "item 2(id:0)", "item 3(id:1)"));

    EXPECT_TRUE(list.Focus(2));
    EXPECT_FALSE(list.Focus(5));
    EXPECT_FALSE(list.Focus(-1));
    // Still the place of element 2, as the two refused calls must not scroll.
    EXPECT_NEAR(WindowStart(), 140, 0.01);
    EXPECT_TRUE(list.Focus(4));
    EXPECT_NEAR(WindowStart(), 560, 0.01);
    list.SetItems({});
    EXPECT_THAT(Alive(), IsEmpty());
}

TEST_F(VirtualListsTest, TheGridKeepsWholeRowsOfAsManyColumnsAsFit) {
    Load<ScrollGridLayoutList>({1000, 500},
                               R"(ScrollGridLayoutList: {prefab: Cell.template, stride: [300, 200],
        headerPadding: [20, 30], footerPadding: [20, 30], spacing: 10, horizontalAlignment: Front})")
        .SetCount(10);
    // Three columns make four rows of ten elements: 30 + 4 × 200 + 3 × 10 + 30 = 890.
    EXPECT_EQ(view->Content()->Size().y, 890);
    ScrollTo({0, 450});
    EXPECT_THAT(Alive(),
                UnorderedElementsAre("item(2/4, 0/3)", "item(2/4, 1/3)", "item(2/4, 2/3)", "item(3/4, 0/3)"));
    // Inside the padding, three columns leave 60 of the 960, shared as four gaps of 15. Column 2
    // thus begins at 20 + 15 + 2 × 315 = 665. Row 2 begins at 450, and the cell is centred in its
    // 200, hence 500.
    EXPECT_EQ(CornerOf("item(2/4, 2/3)"), Vector2(665, 500));
    EXPECT_EQ(CornerOf("item(3/4, 0/3)"), Vector2(35, 710));

    // The 560 left inside the padding holds a single stride of 300, so the ten elements now form
    // ten rows.
    view->Viewport()->SetSize(Axis::Horizontal, 600);
    app.Step();
    EXPECT_THAT(Alive(),
                ElementsAre("item(2/10, 0/1)", "item(3/10, 0/1)", "item(4/10, 0/1)", "item(5/10, 0/1)"));
}

TEST_F(VirtualListsTest, TheSnappingListGlidesToTheNearestElement) {
    struct Case {
        float released;
        int element;
        float rest;
    };
    // The third and the fourth lie halfway between two elements, and go to the even one.
    constexpr Case kCases[] = {
        {700, 3, 675}, {-900, 0, -150}, {512.5f, 2, 400}, {787.5f, 4, 950}, {9000, 9, 2325}};
    for (const Direction direction : {Direction::Horizontal, Direction::Vertical}) {
        auto& list = Load<DiscreteScrollList>(
            {600, 600}, "DiscreteScrollList: {prefab: Cell.template, focusAnchor: 0.5}");
        list.SetScrollDirection(direction);
        list.SetCount(10);
        std::vector<int> settled;
        // Subscribed after `SetCount`, so that `settled` holds only what the releases below cause.
        const Subscription listening = list.OnChangeFocus().Subscribe([&](int i) { settled.push_back(i); });
        for (const Case& c : kCases) {
            ScrollTo(direction == Direction::Horizontal ? Vector2{c.released, 0} : Vector2{0, c.released});
            // Ends a drag without any touch, which starts the glide from exactly `released`.
            view->EndDrag({});
            app.StepFor(0.1);
            // The glide is quick at first: from 700 to 675 it has reached about 682.3 after 0.1 s.
            EXPECT_NEAR(WindowStart(direction), std::lerp(c.released, c.rest, 0.70711f), 0.5);
            app.StepFor(0.15);
            EXPECT_NEAR(WindowStart(direction), c.rest, 0.01);
            // Emptying `settled` for the next case also proves that each glide reports exactly
            // once.
            EXPECT_THAT(std::exchange(settled, {}), ElementsAre(c.element));
        }
    }
}

TEST_F(VirtualListsTest, ANewDragEndsTheGlideAndReportsItsTargetOnce) {
    auto& list = Load<DiscreteScrollList>(
        {600, 600}, "DiscreteScrollList: {prefab: Cell.template, focusAnchor: 0.5, duration: 5}");
    list.SetCount(10);
    std::vector<int> settled;
    const Subscription listening = list.OnChangeFocus().Subscribe([&](int i) { settled.push_back(i); });
    app.Play(Hand().Drag(Vector2{540, 700}, Vector2{540, 1400}));
    EXPECT_THAT(settled, IsEmpty());
    // The hand stays down for 6 s, longer than the whole glide of 5 s. A glide that went on
    // underneath would report a second time.
    app.Play(Hand().Press(Vector2{540, 900}).MoveTo(Vector2{540, 950}, 0.1).Wait(6));
    EXPECT_THAT(settled, ElementsAre(3));
}

}  // namespace
}  // namespace ReactiveView
