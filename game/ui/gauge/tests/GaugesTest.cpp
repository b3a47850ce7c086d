/*
 * Tests the gauges on one scene that holds both bare components and the templates built from them.
 * The fixture loads the sheet and runs a frame, after which each test sets values and reads back
 * the slider, image, animator or digits that should follow. One test replaces the sheet to try a
 * hidden number, and another counts painted pixels and saves a picture. The last test uses a play
 * field of its own, so that the tension comes from a real session.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/content/Resources.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "play/testing/ChartBuilder.h"
#include "play/testing/TestField.h"
#include "ui/gauge/GraphComlumn.h"
#include "ui/gauge/NumberSpriteCounter.h"
#include "ui/gauge/ScoreGaugeSlider.h"
#include "ui/gauge/SeekableTensionGraph.h"
#include "ui/gauge/TensionColor.h"
#include "ui/gauge/TensionGauge.h"
#include "ui/gauge/TensionIcon.h"
#include "ui/gauge/UILineRenderer.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;

// `Plain` names only the components under test, so the slider and image that the tests find there
// were added by those components. The decimal number gets an extra `Hundredths` digit, which makes
// its decimals two places long.
constexpr std::string_view kSheet = R"(
- name: Plain
  ScoreGaugeSlider:
  TensionColor:
- name: Canvas
  Canvas:
  Image: {sprite: Ui/Background.png}
  children:
    - {name: Score, template: Ui/Gauges/Score.template, Rect: {top: 120}}
    - {name: Tension, template: Ui/Gauges/Tension.template, Rect: {top: 240}}
    - {name: Live, template: Ui/Gauges/LiveTension.template, Rect: {top: 300}}
    - {name: Icon, template: Ui/Gauges/TensionIcon.template, Rect: {top: 380}}
    - {name: Graph, template: Ui/Gauges/TensionGraph.template, Rect: {top: 540}}
    - {name: Column, template: Ui/Gauges/Column.template, Rect: {top: 740}}
    - name: Decimal
      template: Ui/Gauges/Decimal.template
      Rect: {top: 1040, width: 280}
      NumberSpriteCounter: {value: 7.05}
      set: {Decimals: {Rect: {width: 128}, children: [{name: Hundredths, template: Ui/Texts/Digit.template}]}}
    - {name: Line, UILineRenderer: {color: "#FF0000", stopPosition: [100, 0]}}
)";

class GaugesTest : public testing::Test {
protected:
    // A frame runs before a test sets anything, so that a Start such as `TensionGauge`'s, which
    // zeroes the slider, cannot wipe out the test's value.
    GaugesTest() {
        app.LoadScene(kSheet);
        app.Step();
    }

    TestApplication app;
};

TEST_F(GaugesTest, TheScoreGaugeMovesEvenlyFromRankToRank) {
    auto& gauge = app.Find<ScoreGaugeSlider>("Plain");
    auto& slider = app.Find<Slider>("Plain");
    // Scores beyond either end are held at 0 and 1. Between two ranks the position is linear:
    // 825,000 lies halfway between 800,000 at 0.79 and 850,000 at 0.91, which gives 0.85.
    const std::pair<int, float> cases[] = {{-1, 0},          {0, 0},           {400'000, 0.28f},
                                           {700'000, 0.61f}, {825'000, 0.85f}, {850'000, 0.91f},
                                           {900'000, 1},     {2'000'000, 1}};
    for (const auto& [score, position] : cases) {
        gauge.SetScore(score);
        EXPECT_NEAR(slider.Value(), position, 1e-6) << score;
    }

    // The slider is zeroed while the gauge is disabled, so 0.79 can only return if enabling
    // applies the kept score again.
    gauge.SetScore(800'000);
    gauge.SetEnabled(false);
    slider.SetValue(0);
    gauge.SetEnabled(true);
    EXPECT_FLOAT_EQ(slider.Value(), 0.79f);
}

TEST_F(GaugesTest, ColourAndIconChangeExactlyAtTheirThresholds) {
    // The last three tensions sit exactly on the default thresholds and must already show the next
    // colour.
    const std::pair<float, Color> colors[] = {{0.49f, {0, 1, 1, 1}},
                                              {0.5f, {0, 1, 0, 1}},
                                              {0.7f, {1, 235 / 255.0f, 4 / 255.0f, 1}},
                                              {0.9f, {1, 0, 1, 1}}};
    for (const auto& [tension, color] : colors) {
        app.Find<TensionColor>("Plain").SetTension(tension);
        EXPECT_EQ(app.Find<Image>("Plain").GetColor(), color) << tension;
    }

    // The order is deliberately not ascending: the states run 4, 2, 3, 1, so the animator also has
    // to move downwards and skip a neighbour.
    const std::pair<float, std::string_view> states[] = {
        {0.95f, "Full"}, {0.79f, "Middle"}, {0.8f, "High"}, {0.49f, "Low"}};
    for (const auto& [tension, state] : states) {
        app.Find<TensionIcon>("Canvas/Icon").SetValue(tension);
        // The animator needs a frame to act on the new integer before its state is read.
        app.Step();
        EXPECT_EQ(app.Find<Animator>("Canvas/Icon").CurrentState(), state);
    }
}

TEST_F(GaugesTest, GraphsKeepToTheirCapacity) {
    const auto& drawn = app.Find<AreaGraph>("Canvas/Graph/Above");
    EXPECT_TRUE(drawn.IsInverse());
    // Of 3,000 samples the graph keeps 2,048. Reset then leaves exactly 1,024 zeros, so a shorter
    // list replaces the longer one and is not padded.
    app.Find<FillGraph>("Canvas/Graph/Above").SetValues(std::vector(3000, 0.5f));
    EXPECT_EQ(app.Find<FillGraph>("Canvas/Graph/Above").Values(), std::vector(2048, 0.5f));
    app.Find<SeekableTensionGraph>("Canvas/Graph").Reset();
    EXPECT_EQ(drawn.Samples(), std::vector(1024, 0.0f));

    auto& column = app.Find<GraphComlumn>("Canvas/Column");
    // A count above the highest bar shows `Bar8`, and a negative count is stored as 0.
    column.SetCount(12);
    EXPECT_EQ(app.Find<Image>("Canvas/Column").GetSprite(), Resources::Get<Sprite>("Play/Graph/Bar8.png"));
    column.SetCount(-3);
    EXPECT_EQ(column.Count(), 0);
}

TEST_F(GaugesTest, DecimalsKeepTheirLeadingZerosAndHideWhenThereAreNone) {
    const auto& decimals = app.Find<NumberSpriteInteger>("Canvas/Decimal/Decimals");
    // The decimals of 7.05 are the number 5 in two places, so the tenths digit must stay visible
    // to show the leading zero.
    EXPECT_EQ(decimals.Value(), 5);
    EXPECT_TRUE(Scenes::FindObject("Canvas/Decimal/Decimals/Tenths")->IsActive());

    // 3.0 has no decimals, so both they and the point are hidden. 0.125 is exact in binary and
    // must give 12, not 13.
    for (const auto& [value, whole, hundredths] :
         {std::tuple(3.0f, 3, 0), {12.5f, 12, 50}, {0.125f, 0, 12}}) {
        app.Find<NumberSpriteCounter>("Canvas/Decimal").SetValue(value);
        EXPECT_EQ(app.Find<NumberSpriteInteger>("Canvas/Decimal/Integer").Value(), whole);
        EXPECT_EQ(decimals.Value(), hundredths);
        EXPECT_EQ(decimals.GetObject().IsActive(), hundredths != 0);
        EXPECT_EQ(Scenes::FindObject("Canvas/Decimal/Point")->IsActive(), hundredths != 0);
    }
}

TEST_F(GaugesTest, ANumberSetWhileHiddenKeepsItsDecimals) {
    // Without the extra digit of the main sheet there is one decimal place, so 7.5 reads as 5 here
    // and not as 50.
    app.LoadScene("[{name: Number, template: Ui/Gauges/Decimal.template, active: false}]");
    Object& number = *Scenes::FindObject("Number");
    number.Get<NumberSpriteCounter>()->SetValue(7.5f);
    number.SetActive(true);
    app.Step();
    EXPECT_TRUE(number.Find("Decimals")->IsActive());
    EXPECT_EQ(app.Find<NumberSpriteInteger>("Number/Decimals").Value(), 5);
}

TEST_F(GaugesTest, ALineCoversItsSegmentAndTheSheetFollowsItsValues) {
    app.Find<ScoreGaugeSlider>("Canvas/Score").SetScore(912'000);
    app.Find<TensionGauge>("Canvas/Tension").SetValue(0.75f);
    app.Find<TensionColor>("Canvas/Tension/Fill").SetTension(0.75f);
    app.Find<TensionIcon>("Canvas/Icon").SetValue(1);
    app.Find<GraphComlumn>("Canvas/Column").SetCount(5);
    std::vector<float> wave;
    // The wave stays below 1: its ramp ends at 199 / 250 = 0.796 and the ripple adds at most 1 /
    // 6.
    for (int i = 0; i < 200; ++i) wave.push_back(i / 250.0f + std::abs(std::sin(i / 12.0f)) / 6);
    for (const char* graph : {"Canvas/Graph/Above", "Canvas/Graph/Below"})
        app.Find<FillGraph>(graph).SetValues(wave);
    app.Step();
    // The line runs from the default start to x = 100 and is 10 wide by default, hence 1,000 red
    // pixels. Nothing else on the sheet may be pure red.
    EXPECT_EQ(Picture::Take().Count({1, 0, 0}), 100 * 10);

    // No step follows, since painting itself picks up the new start; the line is now 200 long.
    app.Find<UILineRenderer>("Canvas/Line").SetStartPosition({-100, 0});
    const Picture picture = Picture::Take();
    EXPECT_EQ(picture.Count({1, 0, 0}), 200 * 10);
    picture.Save("ui/gauges");
}

TEST(LiveTensionTest, TheGaugeAndItsColourFollowThePlay) {
    // The YAML anchor `&wired` gives the colour controller the same `sessionPlayer` as the
    // shutter.
    Zentile::Testing::TestField field(R"({name: Live, template: Ui/Gauges/LiveTension.template,
        TensionShutter: &wired {sessionPlayer: Canvas/Field}, set: {Fill: {TensionColorController: *wired}}})");
    const double start = field.Start(ChartBuilder(1200).Tap(300, 6).Tap(900, 6).Share());
    Hand().At(start + 1).Tap(field.Panel(6));
    field.PlayTo(1200);

    const auto tension = static_cast<float>(field.session->PlayResult().Tension.Ratio());
    // At a tension of 0 the comparisons below could hold without either follower working.
    ASSERT_GT(tension, 0);
    EXPECT_EQ(field.app.Find<Slider>("Canvas/Live").Value(), tension);
    EXPECT_EQ(field.app.Find<TensionColor>("Canvas/Live/Fill").Tension(), tension);
}

}  // namespace
}  // namespace Zentile
