/*
 * Checks ScrollList on a small screen: which rows exist for a scroll position, where they lie, and
 * how the list behaves when hidden, tapped, changed from within its own stream or flung. Load
 * builds a scene with one list and records each created index in created. The tests then set a
 * count, scroll, and compare created, Alive and OffsetOf with numbers worked out by hand. Those
 * numbers rest on the default measures: cells of 250 with 25 between them and 25 at each end, so
 * that cell i starts at 25 + 275 * i.
 */
#include "ui/list/ScrollList.h"

#include <gmock/gmock.h>

#include <random>

#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/task/Waits.h"
#include "engine/testing/TestApplication.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The screen is 1080 by 1920 canvas units shrunk to 648 by 1152 pixels, so an error that mixes the
// two units shows up in the offsets.
constexpr float kScale = 0.6f;

class ScrollListTest : public testing::Test {
protected:
    ScrollListTest() {
        app.Inject(ResizeEvent{Vector2{1080, 1920} * kScale});
        app.AddResource("Row.template", "{name: Row, Rect: {size: 200}, Image: }");
    }

    /// Loads a list with a viewport of 600 by 600.
    void Load(std::string_view listFields = "", std::string_view active = "true") {
        app.LoadScene(fmt::format(R"(
- name: Canvas
  Canvas:
  children:
    - name: List
      active: {}
      Rect: {{size: 600}}
      Image:
      Mask:
      ScrollView: {{content: ./Content}}
      ScrollList: {{prefab: Row.template, {}}}
      children: [{{name: Content, Rect: {{anchor: TopLeft, size: 600}}}}]
)",
                                  active, listFields));
        list = app.Find<ScrollList>("Canvas/List");
        view = app.Find<ScrollView>("Canvas/List");
        // Subscribed before a count is set, so that created misses no element.
        list->OnCreateItem().Subscribe(
            *list, [this](const ScrollList::Item& item) { created.push_back(item.Index); });
        app.Step();
    }

    void ScrollDownTo(float start) {
        // The scroll position counts from the bottom. For 100 rows, a start of 1000 gives 27525 -
        // 600 - 1000 = 25925.
        ScrollViewSupport::SetScrollPosition(view, Direction::Vertical,
                                             view->Content()->Size().y - 600 - start);
    }

    std::vector<int> Alive() const {
        std::vector<int> indices;
        // The indices come in the order of making, not sorted: rows that survive a scroll stand
        // before those it brings in.
        for (const ScrollList::Item& item : list->Displayeds()) indices.push_back(item.Index);
        // Catches elements that the list has dropped but left in the content.
        EXPECT_EQ(view->Content()->GetObject().Children().size(), indices.size());
        return indices;
    }

    /// The offset of an element's top-left corner, rightwards and downwards from the viewport's, in canvas
    /// units.
    Vector2 OffsetOf(const ScrollList::Item& item) const {
        const Vector2 way =
            item.Element->Get<Rect>()->WorldCorners()[1] - view->Viewport()->WorldCorners()[1];
        // World y points up, so it is negated to count downwards, and the division turns pixels
        // into canvas units.
        return Vector2{way.x, -way.y} / kScale;
    }

    Testing::TestApplication app;
    Ref<ScrollList> list;
    Ref<ScrollView> view;
    std::vector<int> created;
};

TEST_F(ScrollListTest, KeepsTheWindowAndOneMoreAtEachEnd) {
    Load();
    list->SetCount(100);
    EXPECT_THAT(std::exchange(created, {}), ElementsAre(0, 1, 2, 3, 4));
    EXPECT_EQ(view->Content()->Size().y, 25 + 100 * 250 + 99 * 25 + 25);
    EXPECT_EQ(list->Displayeds()[3].Element->Name(), "item 3/100");

    const Ref<Object> first = list->Displayeds()[0].Element;
    ScrollDownTo(1000);
    // The viewport now covers 1000 to 1600, where rows 3 to 5 show. Rows 2 to 4 are kept, so only
    // 5 to 7 are new.
    EXPECT_THAT(std::exchange(created, {}), ElementsAre(5, 6, 7));
    EXPECT_THAT(Alive(), ElementsAre(2, 3, 4, 5, 6, 7));
    // The reference turns empty because row 0 was destroyed, not put to use for another index.
    EXPECT_FALSE(first);

    EXPECT_TRUE(list->Focus(57));
    EXPECT_THAT(Alive(), ElementsAre(2, 3, 4, 0, 1));

    view->SetNormalizedPosition(Axis::Vertical, 0);
    EXPECT_THAT(Alive(), ElementsAre(96, 97, 98, 99));
    created.clear();
    // Setting the same count again remakes the rows but leaves the scroll position alone.
    list->SetCount(100);
    EXPECT_THAT(created, ElementsAre(96, 97, 98, 99));
    list->SetCount(0);
    EXPECT_THAT(Alive(), IsEmpty());
}

TEST_F(ScrollListTest, PlacesElementsInTheirCellsOnBothAxes) {
    // The cell of row 1 starts at 300 and has 250 - 200 = 50 to spare: none, half or all of it
    // lies before the element.
    const std::pair<const char*, float> cases[] = {{"Front", 300}, {"Center", 325}, {"Back", 350}};
    for (const auto& [alignment, offset] : cases) {
        Load(fmt::format("alignment: {}", alignment));
        list->SetCount(10);
        EXPECT_NEAR(OffsetOf(list->Displayeds()[1]).y, offset, 0.01) << alignment;
        list->SetScrollDirection(Direction::Horizontal);
        EXPECT_NEAR(OffsetOf(list->Displayeds()[1]).x, offset, 0.01) << alignment;
        // Horizontal positions count from the left, so 1000 needs no conversion here and gives the
        // same rows as in the vertical list.
        ScrollViewSupport::SetScrollPosition(view, Direction::Horizontal, 1000);
        EXPECT_THAT(Alive(), ElementsAre(2, 3, 4, 5, 6, 7));
    }
}

TEST_F(ScrollListTest, CopesWithOddMeasures) {
    Load("stride: 0");
    list->SetCount(100);
    // Cells without length must not bring all 100 rows to life.
    EXPECT_THAT(Alive(), ElementsAre(0, 1));

    Load("footerPadding: 2000");
    list->SetCount(3);
    // The content is 25 + 3 * 250 + 2 * 25 + 2000 = 2825 long, so the viewport covers 2225 to
    // 2825, far below the last row, which ends at 825.
    view->SetNormalizedPosition(Axis::Vertical, 0);
    EXPECT_THAT(Alive(), IsEmpty());
}

TEST_F(ScrollListTest, FilledWhileHiddenItIsRightWhenShown) {
    Load("", "false");
    list->SetCount(100);
    app.Step();
    list->GetObject().SetActive(true);
    app.Step();
    EXPECT_THAT(Alive(), ElementsAre(0, 1, 2, 3, 4));

    Rect& rect = app.Find<Rect>("Canvas/List");
    // At scale 0 all world corners coincide, so the layout has to get by with the sizes of the
    // rects.
    rect.SetScale({0, 0});
    list->GetObject().SetActive(false);
    list->SetCount(50);
    rect.SetSize(Axis::Vertical, 1200);
    list->GetObject().SetActive(true);
    rect.SetScale({1, 1});
    app.Step();
    EXPECT_THAT(Alive(), ElementsAre(0, 1, 2, 3, 4, 5, 6));
    // The cell starts at 25 + 2 * 275 = 575, and centring adds 25.
    EXPECT_NEAR(OffsetOf(list->Displayeds()[2]).y, 600, 0.01);
}

TEST_F(ScrollListTest, AnElementTakesATapAtOnceWhenThePlayerBroughtItInAndNotWhenTheOwnerDid) {
    DoubleTapGuard::SetSeconds(0.4);
    // Takes the place of the template without a button and has to come before Load, which makes
    // the list from it.
    app.AddResource("Row.template", "{name: Row, Rect: {size: 200}, Image: , Button: }");
    Load();
    std::vector<int> taps;
    list->OnCreateItem().Subscribe(*list, [&](const ScrollList::Item& item) {
        // The index is copied, because the item is gone by the time of a click.
        item.Element->Get<Button>()->OnClick().Subscribe(*list, [&, i = item.Index] { taps.push_back(i); });
    });
    const auto tap = [&](int index) {
        app.Tap(*std::ranges::find(list->Displayeds(), index, &ScrollList::Item::Index)->Element);
        return std::exchange(taps, {});
    };
    list->SetCount(100);
    EXPECT_THAT(tap(1), IsEmpty());

    // Longer than the guard's 0.4 seconds, so the owner's last change no longer holds back rows
    // that the wheel brings in.
    app.StepFor(0.5);
    app.Play(Hand().Wheel("Canvas/List", {0, -20}));
    EXPECT_THAT(tap(9), ElementsAre(9));
    app.Play(Hand().Wheel("Canvas/List", {0, 20}));
    EXPECT_THAT(tap(1), ElementsAre(1));

    app.Play(Hand().Wheel("Canvas/List", {0, -20}));
    // Row 1 had left the window and is made again, but this time by the owner's scroll, so it
    // counts as new.
    list->Focus(0);
    EXPECT_THAT(tap(1), IsEmpty());
}

TEST_F(ScrollListTest, ASubscriberMayChangeTheCountOrDestroyTheList) {
    Load();
    list->OnCreateItem().Subscribe(*list, [this] {
        // Runs while row 0 of the 100 is being made, so the outer loop of Rebuild goes on with the
        // range for two rows.
        if (list->Count() == 100) list->SetCount(2);
        if (list->Count() == 50) list->GetObject().Destroy();
    });
    list->SetCount(100);
    EXPECT_THAT(Alive(), ElementsAre(0, 1));
    created.clear();
    list->SetCount(50);
    // Row 0 is recorded, then the list is destroyed, and no row 1 may follow.
    EXPECT_THAT(created, ElementsAre(0));
}

// The item is taken by value, since the coroutine goes on after the emission has ended. The width
// of the picture, index + 1, tells which row it was loaded for.
Task<> LoadPicture(ScrollList::Item item, int frames) {
    co_await WaitFrames(frames);
    item.Element->Get<Image>()->SetSprite(std::make_shared<Sprite>(Bitmap(item.Index + 1, 1)));
}

TEST_F(ScrollListTest, FlungThroughTwoThousandRowsEachShowsItsOwnLatePicture) {
    Load();
    // A fixed seed gives the same delays, from 1 to 40 frames, on every run.
    std::mt19937 random(7);
    list->OnCreateItem().Subscribe(
        *list, [&](const ScrollList::Item& item) { return LoadPicture(item, 1 + random() % 40); });
    list->SetCount(2000);

    for (int flicks = 0; view->NormalizedPosition(Axis::Vertical) > 0.0001; ++flicks) {
        ASSERT_LT(flicks, 200);
        Hand().Flick({"Canvas/List", {0.5f, 0.05f}}, {"Canvas/List", {0.5f, 0.95f}}, 0.025);
        for (int frame = 0; frame < 20; ++frame) {
            app.Step();
            ASSERT_LE(Alive().size(), 7u);
            for (const ScrollList::Item& item : list->Displayeds()) {
                // A picture may still be on its way, but one that has arrived must be the row's
                // own.
                if (const auto& picture = item.Element->Get<Image>()->GetSprite()) {
                    ASSERT_EQ(picture->Size().x, item.Index + 1);
                }
            }
        }
    }
    app.StepFor(2);
    // The order of making depends on how the last flick ran, so it is left open.
    EXPECT_THAT(Alive(), testing::UnorderedElementsAre(1996, 1997, 1998, 1999));
    for (const ScrollList::Item& item : list->Displayeds()) {
        EXPECT_TRUE(item.Element->Get<Image>()->GetSprite());
        // At the end the last row lies at 600 - 25 - 250 + 25 = 350, and each row before it 275
        // higher: 1998 at 75, 1997 at -200.
        EXPECT_NEAR(OffsetOf(item).y, 350 - 275 * (1999 - item.Index), 0.5);
    }
}

}  // namespace
}  // namespace ReactiveView
