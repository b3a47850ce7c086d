/*
 * Checks how a rect turns its fields and anchors into bounds on the screen and how it converts
 * positions back. Most expectations are world boxes in pixels with the origin at the bottom left.
 * Rects are read straight after a change, without a step, so they must bring themselves up to
 * date.
 */
#include "engine/canvas/Rect.h"

#include <gtest/gtest.h>

#include "engine/canvas/Canvas.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

// Scale and rotation leave rounding errors, so a hundredth of a pixel is allowed.
void ExpectNear(Vector2 actual, Vector2 expected) {
    EXPECT_NEAR(actual.x, expected.x, 0.01f);
    EXPECT_NEAR(actual.y, expected.y, 0.01f);
}

void ExpectNear(Box actual, Box expected) {
    ExpectNear(actual.min, expected.min);
    ExpectNear(actual.max, expected.max);
}

TEST(Rect, ContentSaysWhereItIsByEdgesLengthsAndAnchors) {
    // One unit is one pixel here. An edge counts from its own side: `top: 20, height: 100` spans
    // 1920 - 120 = 1800 to 1900 whatever the pivot. A single field beats `inset` or `size`, and
    // two opposite edges beat a width: `left: 40, right: 60` gives 40 to 1020 despite 400. With an
    // anchor but no pivot, the pivot lies at the anchor.
    const std::pair<std::string, Box> cases[] = {
        {"", {{0, 0}, {1080, 1920}}},
        {"inset: [10, 20], top: 100", {{10, 20}, {1070, 1820}}},
        {"top: 20, height: 100", {{0, 1800}, {1080, 1900}}},
        {"top: 20, height: 100, pivot: 0.25", {{0, 1800}, {1080, 1900}}},
        {"left: 10, bottom: 30, size: 50, pivot: Center", {{10, 30}, {60, 80}}},
        {"size: [400, 100], left: 40, right: 60", {{40, 910}, {1020, 1010}}},
        {"size: 100, width: 200, position: [0, -60]", {{440, 850}, {640, 950}}},
        {"anchor: TopRight, size: 80, position: -10", {{990, 1830}, {1070, 1910}}},
        {"anchor: [0.25, 0], pivot: Center, size: 100", {{220, -50}, {320, 50}}},
        {"anchorMin: [0.5, 0], anchorMax: [1, 0.5], left: 8, top: 0, height: 60", {{548, 900}, {1080, 960}}},
    };
    Testing::TestApplication app;
    for (const auto& [fields, expected] : cases) {
        SCOPED_TRACE(fields);
        app.LoadScene("- {name: Canvas, Canvas: {}, children: [{name: It, Rect: {" + fields + "}}]}");
        ExpectNear(app.Find<Rect>("Canvas/It").WorldBounds(), expected);
    }
}

TEST(Rect, TheCanvasKeepsItsWidthOnEveryScreen) {
    // The scale is the smaller of width / 1080 and height / 1920. A tall screen gives more height,
    // but 2000 pixels exceed the limit of 1200, so (2000 - 1200) / 2 = 400 stay free at either
    // end. On a wide one 540 pixels are centred: (1920 - 540) / 2 = 690.
    const std::pair<Vector2, Box> cases[] = {
        {{540, 960}, {{0, 0}, {540, 960}}},
        {{540, 1100}, {{0, 0}, {540, 1100}}},
        {{540, 2000}, {{0, 400}, {540, 1600}}},
        {{1920, 960}, {{690, 0}, {1230, 960}}},
    };
    Testing::TestApplication app;
    app.LoadScene("- {name: Canvas, Canvas: {}}");
    for (const auto& [screen, expected] : cases) {
        app.Inject(ResizeEvent{screen});
        ExpectNear(app.Find<Rect>("Canvas").WorldBounds(), expected);
        EXPECT_FLOAT_EQ(app.Find<Rect>("Canvas").Size().x, 1080);
    }
}

TEST(Rect, GoesToAndFromTheScreenThroughScaledAndTurnedAncestors) {
    Testing::TestApplication app;
    app.Inject(ResizeEvent{{648, 1152}});
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - name: Turned
      Rect: {size: [400, 200], position: [100, 0], scale: 2, rotation: 90}
      children:
        - name: Plain
          children: [{name: It, Rect: {right: 0, top: 0, size: [50, 20]}}]
)");
    Rect& rect = app.Find<Rect>("Canvas/Turned/Plain/It");
    // The screen gives 648 / 1080 = 0.6 and the ancestor doubles it.
    ExpectNear(rect.WorldScale(), {1.2f, 1.2f});
    ExpectNear(rect.LocalPosition(), {200, 100});
    // The pivot is the top-right corner, (200, 100) from the centre of Turned. Scaled by 1.2 that
    // is (240, 120), and a quarter turn makes it (-120, 240). The centre itself lies 100 * 0.6 =
    // 60 right of the screen's.
    ExpectNear(rect.WorldPosition(), {324 + 60 - 120, 576 + 240});
    const auto [bottomLeft, topLeft, topRight, bottomRight] = rect.WorldCorners();
    ExpectNear(bottomLeft, {288, 756});
    ExpectNear(topLeft, {264, 756});
    ExpectNear(bottomRight, {288, 816});
    ExpectNear(rect.WorldToLocal(bottomLeft), {-50, -20});

    rect.SetWorldPosition({384, 576});
    // The target is the centre of Turned, while the anchor is its top-right corner, hence minus
    // half its size.
    ExpectNear(rect.AnchoredPosition(), {-200, -100});
    rect.SetWorldRotation(0);
    // The rect must turn back by the 90 degrees of its ancestor to stand upright.
    EXPECT_FLOAT_EQ(rect.Rotation(), -90);

    // With no width the ancestor's transform cannot be inverted, so the call must leave the
    // position as it was instead of storing an infinite or undefined one.
    app.Find<Rect>("Canvas/Turned").SetScale({0, 1});
    rect.SetWorldPosition({1, 1});
    ExpectNear(rect.AnchoredPosition(), {-200, -100});
}

TEST(Rect, SettingOneLengthKeepsTheAnchorsAndIgnoresRounding) {
    Testing::TestApplication app;
    app.LoadScene(R"(
- name: Canvas
  Canvas:
  children: [{name: Outer, Rect: {size: 400}, children: [{name: It, Rect: {inset: 50}}]}]
)");
    Rect& rect = app.Find<Rect>("Canvas/Outer/It");
    rect.SetSize(Axis::Horizontal, 100);
    rect.SetSize(Axis::Vertical, 300.0001f);
    app.Find<Rect>("Canvas/Outer").SetSize({500, 400});
    // Outer grew by 100 in width and the stretched rect with it, from 100 to 200. The height must
    // be exactly 300, so the tiny difference set above may not be stored.
    EXPECT_EQ(rect.Size(), (Vector2{200, 300}));
}

}  // namespace
}  // namespace Engine
