/*
 * Loads small scenes to check how the components choose a colour, a shift or a sprite. Each test
 * also asks for something that has no entry, by an index past the end or a null sprite, and checks
 * the fallback.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"
#include "ui/graphic/ColorControl.h"
#include "ui/graphic/ColorModiferSetControl.h"
#include "ui/graphic/ColorSwitch.h"
#include "ui/graphic/DefaultImage.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;

TEST(Graphics, ColoursFollowTheirIndexOrFlag) {
    TestApplication app;
    app.LoadScene(R"(
- {name: List, Image: , ColorControl: {colors: ["#FF0000", "#00FF00"], index: 1}}
- {name: Flag, Image: , ColorSwitch: }
)");
    app.Step();
    // The index came from content, so this colour was painted without a call to SetCurrentIndex.
    EXPECT_EQ(app.Find<Image>("List").GetColor(), (Color{0, 1, 0, 1}));
    app.Find<ColorControl>("List").SetCurrentIndex(2);
    EXPECT_EQ(app.Find<ColorControl>("List").CurrentIndex(), -1);
    EXPECT_EQ(app.Find<Image>("List").GetColor(), (Color{0, 0, 0, 0}));

    EXPECT_EQ(app.Find<Image>("Flag").GetColor(), (Color{1, 1, 1, 0.25f}));
    app.Find<ColorSwitch>("Flag").SetActive(true);
    EXPECT_EQ(app.Find<Image>("Flag").GetColor(), (Color{1, 1, 1, 1}));
}

TEST(Graphics, AnIndexWithoutAPresetBringsTheFormerShiftBack) {
    TestApplication app;
    app.LoadScene("- {name: A, ColorShift: {value: 0.25}, ColorModiferSetControl: {colors: [{Hue: 0.5}]}}");
    app.Find<ColorModiferSetControl>("A").SetSelected(0);
    // A preset replaces all three amounts, so the scene's value of 0.25 is gone.
    EXPECT_EQ(app.Find<ColorShift>("A").GetAmounts(), (ColorShift::Amounts{.hue = 0.5f}));
    // Index 1 is past the single preset.
    app.Find<ColorModiferSetControl>("A").SetSelected(1);
    EXPECT_EQ(app.Find<ColorShift>("A").GetAmounts(), (ColorShift::Amounts{.value = 0.25f}));
}

TEST(Graphics, AnImageFallsBackToItsDefaultOrItsFirstSprite) {
    TestApplication app;
    app.LoadScene(R"(
- {name: Named, DefaultImage: {defaultSprite: Ui/Circle.png}}
- {name: First, active: false, DefaultImage: {sprite: Ui/Ring.png}}
)");
    auto& first = app.Find<DefaultImage>("First");
    const auto ring = first.GetSprite();
    const auto circle = app.Find<DefaultImage>("Named").GetSprite();
    ASSERT_TRUE(ring && circle);

    // The object is still inactive. Were the default taken on waking, the circle would become it
    // and the last check would fail.
    first.SetSprite(circle);
    first.GetObject().SetActive(true);
    EXPECT_EQ(first.GetSprite(), circle);
    first.SetSprite(nullptr);
    EXPECT_EQ(first.GetSprite(), ring);
}

}  // namespace
}  // namespace Zentile
