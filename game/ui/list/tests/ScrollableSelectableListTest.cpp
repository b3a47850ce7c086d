/*
 * Drives a list through taps, drags and scroll positions in a test application. The fixture
 * subscribes to both of the list's streams, so `created` holds the indices bound since it was last
 * cleared and `selections` each reported choice. Every row is named after its index when it is
 * bound, and the helpers find it by that name, so a row can be looked up only while it is in the
 * window.
 */
#include "ui/list/ScrollableSelectableList.h"

#include <gmock/gmock.h>

#include <numeric>

#include "engine/input/DoubleTapGuard.h"
#include "engine/testing/TestApplication.h"
#include "ui/button/SelectableButton.h"
#include "ui/list/ScrollViewSupport.h"
#include "ui/popup/Popup.h"

using namespace Engine;

namespace Zentile {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<int> TenFrom(int first) {
    std::vector<int> indices(10);
    std::iota(indices.begin(), indices.end(), first);
    return indices;
}

/// A hundred elements, of which the viewport shows five and the window holds ten.
class ScrollableSelectableListTest : public testing::Test {
protected:
    // Both subscriptions come before `SetCount`, because that call binds the first ten rows and
    // they get their names from the handler.
    ScrollableSelectableListTest() {
        app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - name: List
      template: Ui/Lists/ScrollableSelectableList.template
      Rect: {top: 0, height: 1100}
      ScrollableSelectableList: {stride: 220, capacity: 10, headerPadding: 0}
    - name: Popup
      template: Ui/Popup.template
      Popup:
      PopupTriggered: {control: ., list: ../List}
)");
        list = app.Find<ScrollableSelectableList>("Canvas/List");
        view = app.Find<ScrollView>("Canvas/List");
        list->OnCreateItem().Subscribe(*list, [this](const ScrollableSelectableList::Item& row) {
            row.item->SetName(std::to_string(row.index));
            created.push_back(row.index);
        });
        list->OnChangeSelect().Subscribe(*list, [this](int index) { selections.push_back(index); });
        app.Step();
        list->SetCount(100);
    }

    // A hundred rows of 220 less a viewport of 1100 leave 95 rows to scroll, so 47.5 becomes a
    // progress of 0.5. `created` is cleared first and then holds just what this scroll binds.
    void ScrollTo(float rows) {
        created.clear();
        ReactiveView::ScrollViewSupport::SetProgress(*view, ReactiveView::Direction::Vertical, rows / 95);
    }

    // The check on the child count catches row objects that stay under the content after the list
    // has dropped them.
    std::vector<int> Bound() const {
        std::vector<int> indices;
        for (const auto& [index, panel] : list->Items()) indices.push_back(index);
        EXPECT_EQ(view->Content()->GetObject().Children().size(), indices.size());
        return indices;
    }

    Object& Row(int index) const { return *view->Content()->GetObject().Find(std::to_string(index)); }
    bool IsSelected(int index) const { return Row(index).Get<SelectableButton>()->IsSelected(); }
    // Measures from the list's top edge, at y = 1920, down to the row's: 0 for the first row in
    // sight, 880 for the fifth.
    float DepthOf(int index) const { return 1920 - Row(index).Get<Rect>()->WorldBounds().max.y; }

    Testing::TestApplication app;
    Ref<ScrollableSelectableList> list;
    Ref<ScrollView> view;
    std::vector<int> created;
    std::vector<int> selections;
};

TEST_F(ScrollableSelectableListTest, TheWindowFollowsTheScrollAndBindsOnlyWhatComesIn) {
    EXPECT_EQ(Bound(), TenFrom(0));
    ScrollTo(47.5f);
    EXPECT_EQ(created, TenFrom(47));
    // The window moves from 47..56 to 49..58, so two rows are new. On the way back the nearest row
    // is bound first.
    ScrollTo(49.5f);
    EXPECT_THAT(created, ElementsAre(57, 58));
    ScrollTo(46.5f);
    EXPECT_THAT(created, ElementsAre(48, 47, 46));
    EXPECT_EQ(Bound(), TenFrom(46));
    ScrollTo(95);
    EXPECT_EQ(Bound(), TenFrom(90));
}

TEST_F(ScrollableSelectableListTest, ATapSelectsOneRowWhichStaysSelectedOutOfSight) {
    app.Step();
    app.Tap(Row(1));
    app.Tap(Row(3));
    app.Tap(Row(3));
    EXPECT_THAT(selections, ElementsAre(1, 3));
    EXPECT_FALSE(IsSelected(1));
    ScrollTo(50);
    ScrollTo(0);
    EXPECT_TRUE(IsSelected(3));

    list->SetSelected(3);
    list->SetSelected(-1);
    EXPECT_FALSE(IsSelected(3));
    EXPECT_THAT(selections, ElementsAre(1, 3, 3, -1));
}

TEST_F(ScrollableSelectableListTest, ANewCountScrollsToTheSelectionAndBindsEachRowOnce) {
    list->SetSelected(50);
    created.clear();
    list->SetCount(100);
    EXPECT_EQ(created, TenFrom(50));
    EXPECT_EQ(Bound(), TenFrom(50));
    EXPECT_NEAR(DepthOf(50), 0, 0.1);
    EXPECT_TRUE(IsSelected(50));

    list->SetCount(3);
    app.StepFor(1.5);
    EXPECT_THAT(Bound(), ElementsAre(0, 1, 2));
    EXPECT_NEAR(DepthOf(0), 0, 1);
    EXPECT_EQ(list->Selected(), 50);
}

TEST_F(ScrollableSelectableListTest, AListThatGrowsKeepsItsRowsAndItsPlace) {
    list->SetCount(3);
    const Ref<Object> row = Row(1);
    created.clear();
    list->Grow(8);
    EXPECT_THAT(created, ElementsAre(3, 4, 5, 6, 7));
    EXPECT_TRUE(row);

    // With eight rows this is a progress of 1, the end: row 3 is on top and row 7 lies 880 deep.
    // Growing must keep that offset, not the progress.
    ScrollTo(95);
    const float depth = DepthOf(7);
    list->Grow(100);
    EXPECT_NEAR(DepthOf(7), depth, 0.1);
    EXPECT_EQ(Bound().size(), 10u);
}

TEST_F(ScrollableSelectableListTest, FocusScrollsWithoutSelectingAndAnOpenedPopupScrollsBack) {
    EXPECT_TRUE(list->Focus(30));
    EXPECT_FALSE(list->Focus(100));
    EXPECT_NEAR(DepthOf(30), 0, 0.1);
    // Scrolling ends with row 95 on top, so row 99 rests four rows down, at 4 × 220 = 880.
    EXPECT_TRUE(list->Focus(99));
    EXPECT_NEAR(DepthOf(99), 880, 0.1);
    EXPECT_THAT(selections, IsEmpty());

    app.Find<Popup>("Canvas/Popup").Open();
    app.StepFor(0.5);
    EXPECT_EQ(Bound(), TenFrom(0));
}

TEST_F(ScrollableSelectableListTest, ARowTakesATapAtOnceWhenThePlayerBroughtItInAndNotWhenTheOwnerDid) {
    DoubleTapGuard::SetSeconds(0.4);
    list->Focus(50);
    app.Tap(Row(50));
    EXPECT_THAT(selections, IsEmpty());

    // This outlasts the guard of 0.4 s that held back the tap after `Focus`. The drag then goes
    // back about four rows (900 / 220) and brings in row 47.
    app.StepFor(0.5);
    app.Play(Hand().Drag(Vector2{540, 1800}, Vector2{540, 900}));
    app.Tap(Row(47));
    EXPECT_THAT(selections, ElementsAre(47));
}

TEST_F(ScrollableSelectableListTest, FocusKeepsTheFirstRowInSightWhereOnlyThePaddingOverflows) {
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - name: List
      template: Ui/Lists/ScrollableSelectableList.template
      Rect: {top: 0, height: 1100}
      ScrollableSelectableList: {stride: 220, headerPadding: 0, footerPadding: 300}
)");
    auto& padded = app.Find<ScrollableSelectableList>("Canvas/List");
    // Five rows fill the 1100 exactly, so the 300 of footer padding is all there is to scroll.
    padded.SetCount(5);
    padded.Focus(0);
    EXPECT_NEAR(padded.Items().front().item->Get<Rect>()->WorldBounds().max.y, 1920, 0.1);
}

}  // namespace
}  // namespace Zentile
