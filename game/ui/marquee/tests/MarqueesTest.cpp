/*
 * Tests both marquees by stepping simulated time and reading how far the row or the label has
 * moved. The expected positions follow from the speeds, the widths and the rests, so a change to
 * the templates can shift them.
 */
#include <gtest/gtest.h>

#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"
#include "ui/marquee/ObjectScroller.h"
#include "ui/marquee/ScrollText.h"

using namespace Engine;

namespace Zentile {
namespace {

/// A text that, at 44 units a letter, is 880 wide, in boxes of 600.
constexpr const char* kLong = "あいうえおかきくけこさしすせそたちつてと";

class MarqueesTest : public testing::Test {
protected:
    MarqueesTest() {
        app.LoadScene(R"(
- name: Canvas
  Canvas:
  children:
    - {name: Round, template: Ui/Marquees/ScrollText.template}
    - {name: Across, template: Ui/Marquees/ObjectScroller.template, Mask: {padding: [0, 0, 20, 0]}}
)");
    }

    // Steps on from where the last call ended, so the times within a test add up.
    float XAfter(double seconds, std::string_view path) {
        app.StepFor(seconds);
        return app.Find<Rect>(path).AnchoredPosition().x;
    }
    float RowAfter(double seconds) { return XAfter(seconds, "Canvas/Round/Row"); }
    float LabelAfter(double seconds) { return XAfter(seconds, "Canvas/Across/Label"); }

    Testing::TestApplication app;
};

TEST_F(MarqueesTest, ALongTextGoesRoundByOneCopyAndRests) {
    ScrollText& text = app.Find<ScrollText>("Canvas/Round");
    text.SetText(kLong);
    text.Play();
    EXPECT_NEAR(RowAfter(9), -900, 3);
    EXPECT_EQ(app.Find<Text>("Canvas/Round/Row/Second").GetText(), kLong);
    // The pass of 880 + 96 units takes 9.76 s, and the rest 2 s.
    EXPECT_EQ(RowAfter(1), 0);
    EXPECT_EQ(RowAfter(1.7), 0);
    // The calls add up to 12.76 s. The second pass began at 11.76 s, so it has run for 1 s at 100
    // units a second.
    EXPECT_NEAR(RowAfter(1.06), -100, 4);
    text.Pause();
    EXPECT_NEAR(RowAfter(1), -100, 4);

    text.SetText("短い");
    text.Play();
    EXPECT_EQ(RowAfter(1), 0);
    EXPECT_FALSE(Scenes::FindObject("Canvas/Round/Row/Second")->IsActive());
}

TEST_F(MarqueesTest, AWideObjectScrollsToItsEndAtAPaceThatSlowFirstFramesDoNotChange) {
    ObjectScroller& scroller = app.Find<ObjectScroller>("Canvas/Across");
    // The text must be set before the first step, since the label is measured only once.
    app.Find<Text>("Canvas/Across/Label").SetText(kLong);
    scroller.ScrollStart();
    // The frames are six times the usual length. Were the pace taken from them, the 300 units
    // would need 15 s and not 2.5 s.
    app.Step(0.1);
    app.Step(0.1);
    EXPECT_EQ(LabelAfter(0.8), 0);
    EXPECT_NEAR(LabelAfter(1.1), -120, 3);
    // The end is the box of 600 less the padding of 20 and the label of 880, which gives -300.
    EXPECT_NEAR(LabelAfter(2), -300, 1);
    EXPECT_EQ(LabelAfter(1.5), 0);

    EXPECT_NEAR(LabelAfter(1.5), -120, 3);
    scroller.ScrollPause();
    // A paused tween is not playing, so the stop does not rewind it. Started again, it is rewound.
    scroller.ScrollStop();
    EXPECT_NEAR(LabelAfter(1), -120, 3);
    scroller.ScrollStart();
    scroller.ScrollStop();
    EXPECT_EQ(LabelAfter(3), 0);
}

// The label's start is not beyond its end, so no tween is made.
TEST_F(MarqueesTest, AnObjectThatFitsStandsStill) {
    app.Find<Text>("Canvas/Across/Label").SetText("短い");
    app.Find<ObjectScroller>("Canvas/Across").ScrollStart();
    EXPECT_EQ(LabelAfter(2), 0);
}

}  // namespace
}  // namespace Zentile
