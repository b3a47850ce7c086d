/*
 * Checks how single graphics look on screen: images with their sprites, borders and atlas, colour
 * shifts, lines, area graphs and cards. Most tests put the components under test on one object
 * through `Show`, change them in code if needed, and count or probe pixels of a new picture. The
 * usual sprite is red above blue, so a colour's position tells which part of the picture was drawn
 * where.
 */
#include <gtest/gtest.h>

#include "engine/canvas/AreaGraph.h"
#include "engine/canvas/Atlas.h"
#include "engine/canvas/Card.h"
#include "engine/canvas/ColorShift.h"
#include "engine/canvas/Image.h"
#include "engine/content/Resources.h"
#include "engine/content/SceneLoader.h"
#include "engine/lifetime/Services.h"
#include "engine/platform/Png.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using Testing::Picture;

constexpr Color kBlack{0, 0, 0};
constexpr Color kRed{1, 0, 0};
constexpr Color kGreen{0, 1, 0};
constexpr Color kBlue{0, 0, 1};

/// A picture of 200 by 100 pixels, red above blue.
Bytes Flag(const std::map<std::string, std::string>& texts = {}) {
    // Rows are stored from the top, so filling the first 50 rows with red paints the upper half.
    Bitmap flag(200, 100, Premultiplied(kBlue));
    std::fill_n(flag.pixels.begin(), 200 * 50, Premultiplied(kRed));
    return Png::Encode(flag, Png::Channels::Rgba, texts);
}

/// The screen is a tenth of the reference size.
class GraphicsTest : public testing::Test {
protected:
    // The screen size and the sprite must be in place before `Show` loads a scene that uses them.
    GraphicsTest() {
        app.Inject(ResizeEvent{{108, 192}});
        Resources::Current().Add("Flag.png", Flag());
    }

    /// Shows the components on an object "It" that covers the 100 by 100 pixels in the bottom-left corner.
    Picture Show(const std::string& components) {
        app.LoadScene(
            "- {name: Canvas, Canvas: {}, children: [{name: It, Rect: {left: 0, bottom: 0, size: 1000}, " +
            components + "}]}");
        return Picture::Take();
    }

    Testing::TestApplication app;
};

TEST_F(GraphicsTest, AnImageKeepsItsShapeAndAFillCutsInsteadOfSqueezing) {
    const Picture kept = Show("Image: {sprite: Flag.png, keepAspect: true}");
    // At its own shape of 2 to 1 the flag is 100 by 50 pixels, centred in rows 25 to 75. The
    // probes lie two pixels to either side of those edges.
    EXPECT_TRUE(kept.Shows({50, 77}, kBlack));
    EXPECT_TRUE(kept.Shows({50, 73}, kRed));
    EXPECT_TRUE(kept.Shows({50, 27}, kBlue));

    const Picture filled = Show("Image: {sprite: Flag.png, fill: 0.4, fillFrom: Top}");
    // The upper 40 rows of the stretched flag are all red. Squeezing the whole flag into them
    // would give 20 rows of each colour.
    EXPECT_EQ(filled.Count(kRed), 100 * 40);
    EXPECT_EQ(filled.Count(kBlue), 0);
}

TEST_F(GraphicsTest, ABorderKeepsItsWidthUntilThereIsNoRoomForIt) {
    // The border ends where the red does, but for the pixels that filtering mixes.
    Resources::Current().Add("Sliced.png", Flag({{"border", "0 10 0 56"}}));
    const Picture picture = Show("Image: {sprite: Sliced.png, corner: 224}");
    // The border of 56 picture pixels is drawn 224 units long, four times its size. The 50 red
    // rows inside it become 200 units, or 20 screen pixels, so red ends at row 80.
    EXPECT_TRUE(picture.Shows({50, 82}, kRed));
    EXPECT_TRUE(picture.Shows({50, 77}, kBlue));

    // Both borders together now want more than the 1000 units there are, so they shrink in
    // proportion: red takes 50 / 66 of 100 pixels and ends near row 24. The probe at row 101 shows
    // that nothing spills over the rect.
    app.Find<Image>("Canvas/It").SetCorner(5000);
    const Picture squeezed = Picture::Take();
    EXPECT_TRUE(squeezed.Shows({50, 27}, kRed));
    EXPECT_TRUE(squeezed.Shows({50, 21}, kBlue));
    EXPECT_TRUE(squeezed.Shows({50, 101}, kBlack));
}

TEST_F(GraphicsTest, BrokenPicturesAndASecondGraphicStopTheLoad) {
    // The side borders add up to 300 pixels, more than the picture's width of 200.
    Resources::Current().Add("Wide.png", Flag({{"border", "150 0 150 0"}}));
    app.AddResource("Text.png", "no picture");
    // Besides the bad border these are a file that does not decode and two graphics on one object.
    // Each must end in a `ContentError`, not in a scene that is half right.
    for (const auto* components :
         {"Image: {sprite: Wide.png}", "Image: {sprite: Text.png}", "Image: {}, Line: {}"}) {
        EXPECT_THROW(Show(components), ContentError) << components;
    }
}

TEST_F(GraphicsTest, FineStripesShrinkToAnEvenGrey) {
    Bitmap stripes(1024, 1024, Premultiplied(kBlack));
    // The width is a multiple of 4, so every fourth pixel falls in the same columns on each row
    // and makes vertical stripes.
    for (std::size_t i = 0; i < stripes.pixels.size(); i += 4) stripes.pixels[i] = Premultiplied(Color{});
    Show("Image: {}");
    app.Find<Image>("Canvas/It").SetSprite(std::make_shared<Sprite>(std::move(stripes)));
    // About ten picture columns fall on one screen pixel. A quarter of them is white, so proper
    // averaging gives 0.25 everywhere, while picking single columns would leave a pattern.
    EXPECT_EQ(Picture::Take().Count({0.25f, 0.25f, 0.25f}), 100 * 100);
}

TEST_F(GraphicsTest, SmallSpritesShareATextureButNoPixelAndComeBackWhenTheAtlasHasForgottenThem) {
    Renderer& renderer = Services::Get<Platform>().GetRenderer();
    const auto patchOf = [&](const char* name) { return Resources::Get<Sprite>(name)->PatchAt(1, renderer); };
    for (const auto& [name, color] :
         {std::pair{"Red.png", kRed}, {"Green.png", kGreen}, {"Blue.png", kBlue}}) {
        Resources::Current().Add(name, Png::Encode(Bitmap(2, 2, Premultiplied(color)), Png::Channels::Rgba));
    }
    // A weak pointer does not keep the patch alive, so the test can see below when the atlas drops
    // it.
    const std::weak_ptr red = patchOf("Red");
    EXPECT_EQ(patchOf("Green")->texture, red.lock()->texture);
    EXPECT_EQ(patchOf("Blue")->texture, red.lock()->texture);
    // The neighbours in the shared texture are red and blue; a full count of green shows that none
    // of them bleeds in, even when 2 pixels are stretched to 100.
    EXPECT_EQ(Show("Image: {sprite: Green.png}").Count(kGreen), 100 * 100);

    const Bitmap large(Atlas::kLongestSide, Atlas::kLongestSide);
    // One bitmap more than `kMostPages` is added, which pushes out the page with the small
    // sprites.
    for (int i = 0; i <= Atlas::kMostPages; ++i) Atlas::Current().Add(large, renderer);
    ASSERT_TRUE(red.expired());
    // The scene was not loaded again: drawing alone has to give the green sprite a new patch.
    EXPECT_EQ(Picture::Take().Count(kGreen), 100 * 100);
}

TEST_F(GraphicsTest, ASpriteTakesTheRoomInTheAtlasOfOneThatHasEndedButOfNoOther) {
    const auto spriteOf = [](Color color) {
        return *Sprite::FromPng(Png::Encode(Bitmap(2, 2, Premultiplied(color)), Png::Channels::Rgba));
    };
    // The corner of the patch within its texture stands for the sprite's place in the atlas.
    const auto roomOf = [](const std::shared_ptr<Sprite>& sprite) {
        return sprite->PatchAt(1, Services::Get<Platform>().GetRenderer())->uv.min;
    };
    const std::shared_ptr<Sprite> kept = spriteOf(kBlue);
    const Vector2 keptRoom = roomOf(kept);
    // The red sprite is a temporary that ends with this statement, so its room is free before the
    // next sprite asks for one.
    const Vector2 vacated = roomOf(spriteOf(kRed));
    EXPECT_NE(vacated, keptRoom);

    const std::shared_ptr<Sprite> next = spriteOf(kGreen);
    EXPECT_EQ(roomOf(next), vacated);
    Show("Image: {}");
    // Drawing both shows that green replaced the red pixels in the reused room and that the blue
    // sprite, still alive, was not written over.
    for (const auto& [sprite, color] : {std::pair(next, kGreen), {kept, kBlue}}) {
        app.Find<Image>("Canvas/It").SetSprite(sprite);
        EXPECT_EQ(Picture::Take().Count(color), 100 * 100);
    }
}

TEST_F(GraphicsTest, ASpriteThatIsReleasedWhileOnScreenIsJustGone) {
    // Runs once with a shift that changes nothing and once with one that does, so a released
    // sprite is tried with both.
    for (const auto* shift : {"{}", "{hue: 0.3}"}) {
        Resources bundle("");
        bundle.Add("Flag.png", Flag());
        Show(std::string("Image: {}, ColorShift: ") + shift);
        Image& image = app.Find<Image>("Canvas/It");
        image.SetSprite(bundle.Load<Sprite>("Flag.png"));
        // Without this check the black screen below could just mean that the sprite was never
        // drawn.
        ASSERT_FALSE(Picture::Take().Shows({50, 90}, kBlack));

        bundle.Unload();
        EXPECT_EQ(Picture::Take().Count(kBlack), 108 * 192);
        // The image still holds the released sprite, which must go on answering for its size.
        EXPECT_EQ(image.GetSprite()->Size(), (Vector2{200, 100}));
    }
}

TEST_F(GraphicsTest, AShiftActsOnTheSpriteAsItLooksUnderItsTint) {
    const Picture turned = Show("Image: {sprite: Flag.png, color: '#FF8080'}, ColorShift: {hue: 0.33333}");
    // The tint leaves red as it is, and a third of a turn makes it green. Blue becomes (0, 0, 0.5)
    // under the tint first and is then turned to a red of the same half brightness.
    EXPECT_TRUE(turned.Shows({50, 90}, kGreen));
    EXPECT_TRUE(turned.Shows({50, 10}, {0.5f, 0, 0}));

    // The hue is not named and so goes back to its default. Red at saturation 1 - 0.5 and value 1
    // - 0.2 is (0.8, 0.4, 0.4).
    app.Find<ColorShift>("Canvas/It").SetAmounts({.saturation = -0.5f, .value = -0.2f});
    EXPECT_TRUE(Picture::Take().Shows({50, 90}, {0.8f, 0.4f, 0.4f}));
    // A negative hue wraps round: a third of a turn back from red is blue.
    EXPECT_TRUE(Show("Image: {color: '#FF0000'}, ColorShift: {hue: -0.33333}").Shows({50, 50}, kBlue));
}

TEST_F(GraphicsTest, ALineIsAQuadCentredOnItsSegment) {
    const Picture picture = Show("Line: {from: [500, 500], to: [900, 500], thickness: 100}");
    // The segment runs from x = 50 to 90 in pixels and the thickness reaches 5 to either side, so
    // rows 45 to 55 are filled. A segment without length draws nothing.
    EXPECT_EQ(picture.Count({}), 40 * 10);
    EXPECT_TRUE(picture.Shows({89, 45}, {}));
    EXPECT_EQ(Show("Line: {from: 5, to: 5}").Count({}), 0);
}

TEST_F(GraphicsTest, AGraphFillsBelowOrAboveItsSamples) {
    // The sample of 7 counts as 1: the graph rises from 0 in the middle to the full height at the
    // right edge, a triangle of 50 * 100 / 2 = 2500 pixels. The tolerance is for its slanted edge.
    EXPECT_NEAR(Show("AreaGraph: {samples: [0, 0, 7]}").Count({}), 2500, 50);
    AreaGraph& graph = app.Find<AreaGraph>("Canvas/It");
    std::vector<float> samples(AreaGraph::kMostSamples, 0.3f);
    // Samples past `kMostSamples` are 1 here and would leave gaps in the inverse fill. The exact
    // count of 70 rows above 0.3 shows that they are not drawn.
    samples.resize(3000, 1);
    graph.SetSamples(samples);
    graph.SetInverse(true);
    EXPECT_EQ(Picture::Take().Count({}), 100 * 70);
}

TEST_F(GraphicsTest, ACardIsAnRgbFileOfItsOwnSizeAndNeverOnTheScreen) {
    const Picture before = Show(R"(Image: {color: "#0000FF"}, Group: {alpha: 0.5}, children: [
        {name: Card, Card: {width: 300, height: 40}, HorizontalLayout: {},
         children: [{name: A, Image: {color: "#FF0000"}}, {name: B, Image: {color: "#00FF00"}}]}])");
    // The blue is whole, so the card inside it does not show on the screen.
    EXPECT_EQ(before.Count({0, 0, 0.5f}), 100 * 100);

    const Bytes file = app.Find<Card>("Canvas/It/Card").ToPng();
    // A PNG begins with 8 bytes of signature, then the header chunk's length, type, width and
    // height of 4 bytes each: 8 + 16 = 24. Bit depth and colour type follow.
    constexpr std::size_t kDepthAt = 24;
    EXPECT_EQ(ToHex(ByteView(file).subspan(kDepthAt, 2)), "0802") << "8 bits, colour without alpha";
    const Picture card(*Png::Decode(file));
    // Two flexible children share the width of 300. Their red and green are at full strength, so
    // the group alpha of 0.5 above the card does not reach its file.
    EXPECT_EQ(card.Count(kRed), 150 * 40);
    EXPECT_EQ(card.Count(kGreen), 150 * 40);
    EXPECT_EQ(Picture::Take().Differences(before), 0);
}

TEST_F(GraphicsTest, TheSpecimenLooksAlikeAtFullAndAtHalfSize) {
    SceneLoader::LoadNow("Specimen");
    // The step after the resize lets the scene settle at the new size before the picture is taken.
    const auto takeAt = [&](Vector2 size) {
        app.Inject(ResizeEvent{size});
        app.Step();
        return Picture::Take();
    };
    const Picture full = takeAt({1080, 1920});
    const Picture half = takeAt({540, 960});
    full.Save("Specimen");
    // The limit is 2 percent of the pixels, 10368 of 518400.
    half.Save("SpecimenHalf");
    // Only edges, of letters above all, may differ.
    EXPECT_LT(half.Differences(Picture(full.Pixels().Halved()), 48), 540 * 960 / 50);
}

}  // namespace
}  // namespace Engine
