/*
 * Loads a small scene of nested, scaled rects and checks the view helpers on it: placing by the
 * low edge, hiding, and finding handlers upwards. The fixture loads the scene anew for each test,
 * so changes to the rect do not carry over.
 */
#include <gtest/gtest.h>

#include "core/view/CanvasGroupExtension.h"
#include "core/view/FindInterface.h"
#include "core/view/TransformSupport.h"
#include "engine/motion/animator/Animator.h"
#include "engine/testing/TestApplication.h"

using namespace Engine;

namespace Zentile {
namespace {

// The parent covers x 340 to 740 and y 860 to 1060 on the screen, at twice its own size.
constexpr auto kScene = R"(
- name: Canvas
  Canvas:
  children:
    - name: Parent
      Rect: {size: [200, 100], scale: 2}
      children:
        - name: It
          Rect: {size: [40, 20], pivot: [0.25, 1], scale: [3, 1]}
)";

struct ViewSupport : testing::Test {
    ViewSupport() { app.LoadScene(kScene); }

    Rect& It() { return app.Find<Rect>("Canvas/Parent/It"); }

    Testing::TestApplication app;
};

TEST_F(ViewSupport, PlacesAndSizesARectOnTheScreenWhateverItsPivotAndScale) {
    using namespace TransformSupport;
    // The scale on the screen is 3 * 2 = 6 across and 1 * 2 = 2 upwards, so the size becomes 120 /
    // 6 = 20 by 60 / 2 = 30.
    SetHorizontalShape(It(), 120);
    SetVerticalShape(It(), 60);
    // The pivot lies a quarter along the 120, so it goes to x 430; upwards it lies at the top, at
    // y 960.
    SetHorizontalPosition(It(), 400);
    SetVerticalPosition(It(), 900);
    EXPECT_EQ(It().WorldBounds().min, (Vector2{400, 900}));
    EXPECT_EQ(It().WorldBounds().max, (Vector2{520, 960}));
    EXPECT_EQ(GetHorizontalPosition(It()), 400);
    EXPECT_EQ(GetVerticalPosition(It()), 900);
    // 430 + 15 * 6: the distance is counted from the pivot, not from the edge.
    EXPECT_EQ(CalculateChildHorizontalPosition(It(), 15), 520);
    EXPECT_EQ(CalculateLocateScale(It()), (Vector2{2, 2}));

    // A length cannot be divided by a scale of 0, so the 20 from above must stay.
    It().SetScale({0, 1});
    SetHorizontalShape(It(), 500);
    EXPECT_EQ(It().Size().x, 20);
}

TEST_F(ViewSupport, LocalPositionsRunFromEdgeToEdge) {
    using namespace TransformSupport;
    SetHorizontalLocalPosition(It(), 10);
    SetVerticalLocalPosition(It(), 5);
    // Twice the parent's scale: 340 + 10 * 2 and 860 + 5 * 2.
    EXPECT_EQ(It().WorldBounds().min, (Vector2{360, 870}));
    // The setter put the pivot 10 + 40 * 3 * 0.25 = 40 from the parent's edge; the getter takes
    // off the lead on the screen, 40 * 6 * 0.25 = 60.
    EXPECT_EQ(GetHorizontalLocalPosition(It()), -20);

    // With the parent unscaled both leads are 30, so the getter gives back what was set.
    It().Parent()->SetScale({1, 1});
    EXPECT_EQ(GetHorizontalLocalPosition(It()), 10);
    EXPECT_EQ(GetVerticalLocalPosition(It()), 5);
}

TEST_F(ViewSupport, HidesByTheGroupUnlessThereIsNoneOrAnAnimator) {
    using namespace CanvasGroupExtension;
    Object& object = It().GetObject();
    // No group yet, so the object itself is deactivated.
    SetVisible(Ref(It()), false);
    EXPECT_FALSE(object.IsActive());
    SetVisible(object, true);

    const Group& group = object.Add<Group>();
    SetVisible(object, false);
    EXPECT_TRUE(object.IsActive());
    EXPECT_TRUE(group.Alpha() == 0 && !group.IsInteractable() && !group.TakesTouches());
    SetVisible(object, true);

    object.Add<Animator>();
    SetVisible(object, false);
    EXPECT_FALSE(object.IsActive());
    // Still 1 from the call before the animator came: the group was not touched.
    EXPECT_EQ(group.Alpha(), 1);
}

TEST_F(ViewSupport, DispatchesUpwardsFromTheParent) {
    std::string visited;
    FindInterface::DispatchEventToParenet<Rect>(It().GetObject(),
                                                [&](Rect& rect) { visited += rect.GetObject().Name(); });
    // The rect of the starting object is not visited.
    EXPECT_EQ(visited, "ParentCanvas");
}

}  // namespace
}  // namespace Zentile
