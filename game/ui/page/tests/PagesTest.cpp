/*
 * Drives a row of tabs, a page stack and a paged list in one small scene, and checks which events
 * they emit and which objects they leave. The tests act on the components, let simulated time pass
 * where a slide has to run, and compare the recorded events or the children in their order. The
 * fixture writes the events of the tabs and the stack into one list; the paged list is observed by
 * its own test.
 */
#include <gmock/gmock.h>

#include "engine/canvas/Group.h"
#include "engine/testing/TestApplication.h"
#include "ui/list/LineupList.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/page/PageScroll.h"
#include "ui/page/PageStackControll.h"
#include "ui/page/PartitionScrollList.h"
#include "ui/page/ScatterScroll.h"
#include "ui/select/SelectableList.h"

using namespace Engine;

namespace Zentile {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PagesTest : public testing::Test {
protected:
    PagesTest() {
        app.AddResource("Row.template", "{name: Row, Rect: {height: 160}, Image: }");
        app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - name: Tabs
      PageScroll: {elements: [./A, ./B, ./C]}
      children:
        - {name: A, template: Ui/Pages/Page.template}
        - {name: B, template: Ui/Pages/Page.template}
        - {name: C, template: Ui/Pages/Page.template}
    - name: Paged
      template: Ui/Pages/PartitionScrollList.template
      PartitionScrollList: {panelPrefab: Row.template}
    - {name: Stack, template: Ui/Pages/PageStack.template}
)");
        tabs = app.Find<PageScroll>("Canvas/Tabs");
        stack = app.Find<PageStackControll>("Canvas/Stack");
        paged = app.Find<PartitionScrollList>("Canvas/Paged");
        Record(tabs->OnChangePage(), "change");
        Record(tabs->OnAppearPage(), "appear");
        Record(tabs->OnDisappearPage(), "disappear");
        Record(stack->OnCreateItem(), "made");
        // Each page gets its index as its name, by which StackedPages() and Find() tell the pages
        // apart.
        stack->OnCreateItem().Subscribe(*stack, [](const PageStackControll::Page& page) {
            page.element->SetName(std::to_string(page.index));
        });
        app.Step();
    }

    template <class Page>
    void Record(Stream<Page> pages, std::string what) {
        pages.Subscribe(
            *tabs, [=, this](const Page& page) { events.push_back(fmt::format("{} {}", what, page.index)); });
    }

    std::vector<std::string> EventsAfter(double seconds) {
        app.StepFor(seconds);
        // Events emitted since the last call but before this one are returned as well, and the
        // list starts empty again.
        return std::exchange(events, {});
    }

    /// The stack's pages in drawing order, the lowest first.
    std::vector<std::string> StackedPages() const {
        std::vector<std::string> names;
        for (const Object* page : stack->GetObject().Children()) names.push_back(page->Name());
        return names;
    }

    void Push(int pages) {
        while (pages-- > 0) stack->Forward();
        // The half second lets the slides end, and the events of making the pages are thrown away.
        EventsAfter(0.5);
    }

    Testing::TestApplication app;
    Ref<PageScroll> tabs;
    Ref<PageStackControll> stack;
    Ref<PartitionScrollList> paged;
    std::vector<std::string> events;
};

// While A slides out to the right, page 2 replaces the waiting page 1, which is reported as a
// change but does not appear. The way of the first request holds: C comes in from the left,
// although it was asked for with Forward.
TEST_F(PagesTest, TheShownPageClosesBeforeTheLastOneAskedForOpensTheSameWay) {
    tabs->Focus(0, Direction::Forward);
    EXPECT_THAT(EventsAfter(0.5), ElementsAre("appear 0", "change 0"));
    EXPECT_TRUE(app.Find<PageElement>("Canvas/Tabs/A").IsOpened());

    tabs->Focus(1, Direction::Back);
    app.StepFor(0.1);
    EXPECT_GT(app.Find<Rect>("Canvas/Tabs/A").AnchoredPosition().x, 0);
    tabs->Focus(2, Direction::Forward);
    EXPECT_EQ(tabs->Selected(), 0);
    EXPECT_THAT(EventsAfter(0.15), ElementsAre("change 1", "change 2", "disappear 0", "appear 2"));
    EXPECT_LT(app.Find<Rect>("Canvas/Tabs/C").AnchoredPosition().x, 0);
    EXPECT_EQ(tabs->Selected(), 2);

    app.StepFor(0.5);
    EXPECT_FALSE(app.Find<PageElement>("Canvas/Tabs/A").IsVisible());
    EXPECT_EQ(app.Find<Group>("Canvas/Tabs/A").Alpha(), 0);
    EXPECT_EQ(app.Find<Group>("Canvas/Tabs/C").Alpha(), 1);
}

// Asking for the shown page closes it and opens it again. Index 7 has no page among the three, so
// only the closing follows.
TEST_F(PagesTest, TheShownPageOpensAgainAndAnUnknownOneOnlyCloses) {
    tabs->Focus(1, Direction::Forward);
    EventsAfter(0.1);
    tabs->Focus(1, Direction::Forward);
    EXPECT_THAT(EventsAfter(1), ElementsAre("change 1", "disappear 1", "appear 1"));
    tabs->Focus(7, Direction::Forward);
    EXPECT_THAT(EventsAfter(1), ElementsAre("change 7", "disappear 1"));
}

// Both requests come before any time has passed; the later one wins, and A ends up closed.
TEST_F(PagesTest, APageAskedForBeforeTheFormerOneHasBegunToOpenIsNotLost) {
    tabs->Focus(0, Direction::Forward);
    tabs->Focus(2, Direction::Forward);
    app.StepFor(0.5);
    EXPECT_EQ(tabs->Selected(), 2);
    EXPECT_TRUE(app.Find<PageElement>("Canvas/Tabs/A").IsClosed());
    EXPECT_TRUE(app.Find<PageElement>("Canvas/Tabs/C").IsOpened());
}

TEST_F(PagesTest, TheStackForgetsItsOldestPageAndMakesItAgainUnderTheOnesThatLeave) {
    Push(5);
    EXPECT_THAT(StackedPages(), ElementsAre("1", "2", "3", "4"));
    for (int i = 0; i < 3; ++i) stack->Back();
    // Pages 3, 2 and 1 still exist, so going back to them makes nothing.
    EXPECT_THAT(EventsAfter(0.5), IsEmpty());

    stack->Back();
    // Page 0 is made again at once and lies below page 1, which is still sliding out.
    EXPECT_THAT(StackedPages(), ElementsAre("0", "1"));
    EXPECT_THAT(EventsAfter(0.5), ElementsAre("made 0"));
    EXPECT_THAT(StackedPages(), ElementsAre("0"));
    EXPECT_TRUE(app.Find<PageElement>("Canvas/Stack/0").IsOpened());

    stack->Back();
    // The call before this one closes page 0, and this one finds the stack empty.
    stack->Back();
    EXPECT_THAT(EventsAfter(0.5), IsEmpty());
    EXPECT_EQ(stack->Count(), 0);
    EXPECT_THAT(StackedPages(), IsEmpty());
}

TEST_F(PagesTest, ClearingAnimatesOnlyTheTopPage) {
    Push(3);
    stack->Clear();
    EXPECT_EQ(stack->Count(), 0);
    // Pages 0 and 1 go at once, and page 2 is still there to slide out.
    EXPECT_THAT(StackedPages(), ElementsAre("2"));
    app.StepFor(0.5);
    EXPECT_THAT(StackedPages(), IsEmpty());
}

TEST_F(PagesTest, NoPageIsLeftBehindThatWasPoppedAtOnceOrWhileHidden) {
    stack->Forward();
    stack->Back();
    app.StepFor(0.5);
    EXPECT_THAT(StackedPages(), IsEmpty());

    Push(1);
    // On an inactive object there is no slide to wait for, so the page must be gone without a
    // step.
    stack->GetObject().SetActive(false);
    stack->Clear();
    EXPECT_THAT(StackedPages(), IsEmpty());
}

/// As when a search is answered after the player has left its scene.
TEST_F(PagesTest, AListThatIsGoneTakesACountAndMakesNothing) {
    paged->GetObject().Destroy();
    paged->SetCount(3);
    EXPECT_FALSE(Scenes::FindObject("Row"));

    // These references are empty; the test passes if the calls return without a crash.
    Ref<SelectableList>()->SetCount(3);
    Ref<ScrollableSelectableList>()->SetCount(3);
    Ref<LineupList>()->SetCount(3);
    Ref<ScatterScroll>()->SetCount(3);
    Ref<PageStackControll>()->Forward();
}

TEST_F(PagesTest, ThePagedListTurnsByItsButtonsAndStopsAtItsEnds) {
    std::vector<int> pages;
    paged->OnChangePage().Subscribe(*paged, [&](int page) { pages.push_back(page); });
    paged->OnCreateItem().Subscribe(*paged, [](const PartitionScrollList::Item& item) {
        item.element->SetName(std::to_string(item.index));
    });
    ScrollView& view = app.Find<ScrollView>("Canvas/Paged");
    // This refers to the live list of children, so it follows each new layout.
    const auto& panels = view.Content()->GetObject().Children();
    const Text& label = app.Find<Text>("Canvas/Paged/Pager/Index");

    paged->SetCount(61);
    EXPECT_EQ(panels.size(), 30);
    // The view is scrolled to its end first, to show that a first page laid out again starts at
    // the top.
    view.SetNormalizedPosition(Axis::Vertical, 0);
    app.Tap("Canvas/Paged/Pager/Back");
    EXPECT_EQ(view.NormalizedPosition(Axis::Vertical), 1);
    for (int i = 0; i < 3; ++i) app.Tap("Canvas/Paged/Pager/Next");
    // 61 elements make pages of 30, 30 and 1. Back stays on page 0, and the third Next stays on
    // page 2.
    EXPECT_THAT(pages, ElementsAre(0, 0, 1, 2, 2));
    EXPECT_EQ(label.GetText(), "3/3");
    ASSERT_EQ(panels.size(), 1);
    EXPECT_EQ(panels[0]->Name(), "60");
    EXPECT_FLOAT_EQ(panels[0]->Get<Rect>()->WorldBounds().max.y, 1920 - 16);

    paged->SetCount(0);
    EXPECT_THAT(panels, IsEmpty());
    EXPECT_EQ(label.GetText(), "1/1");
    // Without rows the height is the header and footer padding alone.
    EXPECT_EQ(view.Content()->Size().y, 16);
    EXPECT_FALSE(Scenes::FindObject("Canvas/Paged/Pager/Next")->IsActive());
}

TEST_F(PagesTest, ThePagedListTurnsAlsoWhileItGlides) {
    paged->SetCount(61);
    app.Step();
    // The flick leaves the list gliding, and a tap during that must still count as a click on the
    // button.
    app.Play(Hand().Flick(Vector2{540, 1500}, Vector2{540, 500}));
    app.Play(Hand().Tap("Canvas/Paged/Pager/Next"));
    EXPECT_EQ(paged->Page(), 1);
}

}  // namespace
}  // namespace Zentile
