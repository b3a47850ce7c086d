/*
 * Checks what canvases draw and which graphics a touch finds. Each test loads a scene from text,
 * then compares single pixels or pixel counts of a picture, or the names of the graphics hit at a
 * point. Scenes are written in canvas units and checks in pixels, ten units to a pixel, with y
 * growing upwards.
 */
#include "engine/canvas/Canvas.h"

#include <gmock/gmock.h>

#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Testing::Picture;

constexpr Color kBlack{0, 0, 0};
constexpr Color kRed{1, 0, 0};
constexpr Color kGreen{0, 1, 0};
constexpr Color kBlue{0, 0, 1};

/// The screen is a tenth of the reference size.
class CanvasTest : public testing::Test {
protected:
    CanvasTest() { app.Inject(ResizeEvent{{108, 192}}); }

    // Asks only the canvas on the object "Canvas" and keeps the order in which it reports its
    // hits, which the tests rely on.
    std::vector<std::string> HitsAt(Vector2 point) {
        std::vector<std::string> names;
        for (const Graphic* hit : app.Find<Canvas>("Canvas").GraphicsAt(point))
            names.push_back(hit->GetObject().Name());
        return names;
    }

    Testing::TestApplication app;
};

TEST_F(CanvasTest, DrawsCanvasesByNumberAndObjectsInTreeOrder) {
    app.LoadScene(R"(
- name: Top
  Canvas: {order: 5}
  children: [{name: Blue, Rect: {bottom: 0, height: 200}, Image: {color: "#0000FF"}}]
- name: Canvas
  Canvas:
  children:
    - {name: Lifted, Canvas: {order: 9}, Rect: {bottom: 0, height: 100}, Image: {color: "#FFFFFF"}}
    - {name: Red, Image: {color: "#FF0000"}}
    - {name: Green, Rect: {bottom: 0, height: 300}, Image: {color: "#00FF00"}}
)");
    const Picture picture = Picture::Take();
    // The bottom rows show the stacking: white from order 9 covers rows 0 to 10, blue from order 5
    // shows up to 20, green up to 30 and red above. `Lifted` wins over `Top` although its parent
    // canvas lies below.
    EXPECT_TRUE(picture.Shows({50, 5}, {}));
    EXPECT_TRUE(picture.Shows({50, 15}, kBlue));
    EXPECT_TRUE(picture.Shows({50, 25}, kGreen));
    EXPECT_TRUE(picture.Shows({50, 35}, kRed));

    // As first sibling, Green is drawn before Red, which covers the whole canvas, so no green
    // pixel is left.
    Scenes::FindObject("Canvas/Green")->SetSiblingIndex(0);
    EXPECT_EQ(Picture::Take().Count(kGreen), 0);
    app.Find<Canvas>("Canvas").SetEnabled(false);
    // The full 20 rows of blue are back, as nothing white covers the lower 10 any more.
    EXPECT_EQ(Picture::Take().Count(kBlue), 108 * 20) << "the canvas inside it is hidden too";
}

TEST_F(CanvasTest, AlphasMultiplyAndAFadeStaysWithItsGraphic) {
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  Group: {alpha: 0.5}
  Image: {fadeAlpha: 0}
  children:
    - {name: Half, Rect: {top: 0, height: 960}, Group: {alpha: 0.8}, Image: {color: ["#FF0000", 0.5]}}
    - {name: Light, Rect: {top: 0, height: 100}, Image: {color: "#00FF00", additive: true}}
    - {name: Own, Canvas: {}, Rect: {bottom: 0, height: 960}, Image: {color: "#0000FF"}}
)");
    const Picture picture = Picture::Take();
    // Alphas multiply down the tree and with the colour's own: 0.5 * 0.8 * 0.5 = 0.2. The parent's
    // `fadeAlpha` of 0 hides its own image but does not reach the children.
    EXPECT_TRUE(picture.Shows({50, 150}, {0.2f, 0, 0}));
    // The additive green adds 0.5 to the red beneath instead of covering it.
    EXPECT_TRUE(picture.Shows({50, 190}, {0.2f, 0.5f, 0}));
    // A nested canvas still takes the group alpha of the canvas around it.
    EXPECT_TRUE(picture.Shows({50, 50}, {0, 0, 0.5f}));
}

TEST_F(CanvasTest, MasksCutPicturesAndTouchesAlike) {
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - name: Outer
      Rect: {left: 0, bottom: 0, size: 500}
      Mask: {padding: [100, 0, 0, 0]}
      children:
        - name: Inner
          Rect: {left: 0, bottom: 300, size: 800}
          Mask:
          children: [{name: Red, Rect: {inset: -2000}, Image: {color: "#FF0000"}}]
)");
    const Picture picture = Picture::Take();
    // Outer spans 0 to 50 pixels each way and its padding cuts 10 from the left; Inner starts at
    // row 30. Together they leave x from 10 to 50 and y from 30 to 50.
    EXPECT_EQ(picture.Count(kRed), 40 * 20);
    // Two points lie just inside opposite corners of that area, the others just past its left,
    // lower and right edges.
    for (const Vector2 point :
         {Vector2{10.5f, 30.5f}, {49.5f, 49.5f}, {9.5f, 40}, {30, 29.5f}, {50.5f, 40}}) {
        EXPECT_EQ(HitsAt(point).empty(), picture.Shows(point, kBlack)) << point.x << ", " << point.y;
    }
}

TEST_F(CanvasTest, HitsComeTopmostFirstWhateverTheirAlpha) {
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - {name: Left, Rect: {left: 0, width: 500}, Image: {padding: -60}}
    - {name: Right, Rect: {left: 540, width: 500}, Image: {padding: -60}}
    - {name: Ornament, Image: {catchesPointers: false}}
    - {name: Off, Image: {enabled: false}}
    - {name: Inactive, active: false, Image: {}}
    - {name: Flat, Rect: {scale: 0}, Image: {}}
    - name: Sheet
      Group: {alpha: 0}
      children: [{name: Blocker, Rect: {top: 0, height: 500}, Image: {}}]
)");
    // Negative padding widens the touch area by 6 pixels: Left reaches to 56 and Right begins at
    // 48, so both hold x = 52 and the later sibling comes first. At 47 only Left is hit. The
    // objects that are off, inactive, scaled to nothing or set not to catch pointers never appear.
    EXPECT_THAT(HitsAt({52, 50}), ElementsAre("Right", "Left"));
    EXPECT_THAT(HitsAt({47, 50}), ElementsAre("Left"));
    // Blocker is invisible at group alpha 0 and is still hit; only `SetTakesTouches(false)` takes
    // it out.
    EXPECT_THAT(HitsAt({10, 180}), ElementsAre("Blocker", "Left"));

    app.Find<Group>("Canvas/Sheet").SetTakesTouches(false);
    EXPECT_THAT(HitsAt({10, 180}), ElementsAre("Left"));
    // Left's widened area reaches to x = -6, yet a point off the screen hits nothing.
    EXPECT_THAT(HitsAt({-1, 50}), IsEmpty());
}

}  // namespace
}  // namespace Engine
