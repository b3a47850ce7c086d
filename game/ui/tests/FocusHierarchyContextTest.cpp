/*
 * Checks which entry a FocusHierarchyContext treats as focused and when it reports a change. The
 * fixture gives each test one context and three plain objects, and writes the name of each newly
 * reported focus to `changes`. Pushing and removing alter the entries at once, but `Focused` and
 * the change stream follow only when the application steps, so the tests step wherever they expect
 * a report.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"
#include "ui/focus/FocusHierarchyContextOperation.h"

namespace Zentile {
namespace {

using namespace Engine;
using testing::ElementsAre;

class FocusHierarchyContextTest : public testing::Test {
protected:
    FocusHierarchyContextTest() {
        focus.OnChangeFocus().Subscribe(focus,
                                        [this](const Ref<Object>& now) { changes.push_back(now->Name()); });
    }

    Testing::TestApplication app;
    FocusHierarchyContext& focus = Object::Create("Flow").Add<FocusHierarchyContext>();
    Object& a = Object::Create("A");
    Object& b = Object::Create("B");
    Object& c = Object::Create("C");
    std::vector<std::string> changes;
};

TEST_F(FocusHierarchyContextTest, TheFocusFollowsTheCursorAtTheEndOfTheFrame) {
    EXPECT_TRUE(focus.Push(a) && focus.Push(b) && focus.Push(c));
    EXPECT_FALSE(focus.Push(a));
    EXPECT_TRUE(focus.IsEmpty());
    app.Step();

    // `a` lies beneath the focused `c`, so its removal reports nothing and `changes` has no entry
    // for it.
    focus.Remove(a);
    app.Step();
    focus.Remove(c);
    EXPECT_EQ(focus.Focused().Get(), &c);
    app.Step();
    focus.Remove(b);
    focus.Remove(b);
    app.Step();
    EXPECT_THAT(changes, ElementsAre("C", "B", ""));
}

TEST_F(FocusHierarchyContextTest, APoppedEntryStaysUntilItIsRemovedOrPushedOver) {
    EXPECT_FALSE(focus.Pop());
    focus.Push(a, 1);
    focus.Push(b, 2);
    // Pop only marks the entry. `b` still counts as present, so pushing it again is refused until
    // Remove takes it out.
    EXPECT_EQ(focus.Pop().Get(), &b);
    EXPECT_FALSE(focus.Push(b));
    focus.Remove(b);
    EXPECT_EQ(focus.FocusedPriority(), 1);

    focus.Pop();
    focus.Push(c);
    EXPECT_FALSE(focus.Contains(a));
    focus.Remove(c);
    EXPECT_EQ(focus.FocusedPriority(), std::nullopt);
}

TEST_F(FocusHierarchyContextTest, NothingIsFocusedWhileItIsInactiveOrTheElementIsGone) {
    focus.Push(a, 5);
    app.Step();
    focus.GetObject().SetActive(false);
    EXPECT_TRUE(focus.IsEmpty());
    focus.GetObject().SetActive(true);
    EXPECT_FALSE(focus.IsEmpty());
    a.Destroy();
    EXPECT_TRUE(focus.IsEmpty());
    EXPECT_EQ(focus.FocusedPriority(), std::nullopt);
}

TEST_F(FocusHierarchyContextTest, AnEntryOfAtLeastTheSamePriorityRefusesAtOnce) {
    using namespace FocusHierarchyContextOperation;
    // An open entry refuses an equal or lower priority, as 3 does 3, but an open 0 still accepts
    // another 0.
    const struct {
        int open, asking;
        bool isAccepted;
    } cases[] = {{0, 3, true}, {0, 0, true}, {2, 3, true}, {3, 3, false}, {5, 3, false}, {1, 0, false}};
    for (const auto [open, asking, isAccepted] : cases) {
        ASSERT_TRUE(Register(focus, a, open));
        EXPECT_EQ(Register(focus, b, asking), isAccepted) << open << " " << asking;
        // Release succeeds even for a `b` that was refused, and the next case needs both gone.
        EXPECT_TRUE(Release(focus, a) && Release(focus, b));
    }
    EXPECT_TRUE(Register(nullptr, a, 0));
    EXPECT_FALSE(Release(nullptr, a));
}

}  // namespace
}  // namespace Zentile
