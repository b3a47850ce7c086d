/*
 * Tests the platform through its public interface: drawing and injected events on an off-screen
 * platform of 8 by 8 pixels, then the clock conversion, the opening without a display, and the PNG
 * files. The drawing tests share a fixture, which opens a new platform for each of them. They draw
 * with `Fill` and read the pixels back.
 */
#include "engine/platform/Platform.h"

#include <gtest/gtest.h>

#include <array>

#include "engine/platform/ForeignClock.h"
#include "engine/platform/Png.h"
#include "engine/platform/Renderer.h"
#include "engine/time/ManualClock.h"

namespace Engine {
namespace {

constexpr Pixel kBlack{0, 0, 0, 255};
constexpr Pixel kRed{255, 0, 0, 255};
constexpr Pixel kBlue{0, 0, 255, 255};

class OffScreen : public testing::Test {
protected:
    // Draws a box as two triangles that share the diagonal between corners 1 and 3. The texture's
    // second coordinate runs against the box's: 1 at the bottom and 0 at the top, which puts the
    // texture's first row on top.
    void Fill(Box box, Pixel color, const Texture* texture = nullptr, std::optional<Box> clip = {}) {
        const std::array<Vertex, 4> corners{{{box.At({0, 0}), color, {0, 1}},
                                             {box.At({0, 1}), color, {0, 0}},
                                             {box.At({1, 1}), color, {1, 0}},
                                             {box.At({1, 0}), color, {1, 1}}}};
        platform->GetRenderer().Draw(texture, corners, std::array{0, 1, 3, 1, 2, 3}, clip);
    }

    // Declared before the platform that is opened with it, so it is destroyed later.
    ManualClock clock;
    std::unique_ptr<Platform> platform =
        OpenPlatform(clock, {.screen = PlatformSettings::Screen::OffScreen, .size = {8, 8}});
};

TEST_F(OffScreen, DrawsFromTheBottomLeftBlendedAndClipped) {
    Renderer& renderer = platform->GetRenderer();
    renderer.Clear({0, 0, 1});
    // The colour is already multiplied by its alpha: red stays 128, and blue keeps 255 * (1 -
    // 128/255) = 127. Multiplying again would give a red of about 64.
    Fill({{0, 0}, {8, 8}}, {128, 0, 0, 128}, nullptr, Box{{0, 0}, {4, 2}});
    Fill({{0, 0}, {8, 8}}, kRed, nullptr, Box{{5, 5}, {5, 5}});

    const Bitmap picture = renderer.ReadPixels();
    // Rows of a bitmap count from the top. A clip of 4 by 2 at the bottom left therefore covers
    // columns 0 to 3 of rows 6 and 7, and (4, 6) and (3, 5) lie just outside it.
    EXPECT_NEAR(picture.At(3, 6).r, 128, 1);
    EXPECT_NEAR(picture.At(3, 6).b, 127, 1);
    EXPECT_EQ(picture.At(4, 6), kBlue);
    EXPECT_EQ(picture.At(3, 5), kBlue);
}

TEST_F(OffScreen, ATargetIsDrawnOnApartFromTheScreenAndTheRightWayUp) {
    Renderer& renderer = platform->GetRenderer();
    renderer.Clear({0, 0, 0});
    // The two rows differ, so a picture drawn upside down cannot pass.
    Bitmap redOverBlue(1, 2, kBlue);
    redOverBlue.At(0, 0) = kRed;
    const auto texture = renderer.MakeTexture(1, 2);
    texture->Write(0, 0, redOverBlue);
    const auto target = renderer.MakeTarget(1, 2);

    // `SetTarget` returns the target before it, which is needed to get back to the screen.
    // `ReadPixels` reads whichever target is set.
    Texture* former = renderer.SetTarget(target.get());
    Fill({{0, 0}, {1, 2}}, {255, 255, 255, 255}, texture.get());
    EXPECT_EQ(renderer.ReadPixels(), redOverBlue);
    renderer.SetTarget(former);
    // The screen has kept its own size and the black of the clearing, so the drawing went to the
    // target alone.
    EXPECT_EQ(renderer.ReadPixels(), Bitmap(8, 8, kBlack));
}

TEST_F(OffScreen, ATextureMayOutliveThePlatform) {
    const auto texture = platform->GetRenderer().MakeTexture(2, 2);
    platform.reset();
    // The write must get by without the renderer that made the texture, which went with the
    // platform.
    texture->Write(0, 0, Bitmap(1, 1));
}

TEST_F(OffScreen, OnlyInjectedEventsArriveAndAResizeTakesEffect) {
    // Asks for the renderer while the size is still 8 by 8, so that the resize has to reach a
    // renderer already in use.
    platform->GetRenderer();
    clock.Advance(2.5);
    platform->Inject({1.5, FingerEvent{}});
    platform->Inject({2.5, ResizeEvent{{4, 6}}});

    const auto events = platform->TakeEvents();
    ASSERT_EQ(events.size(), 2u);
    // An injected event keeps the time it was given, though the clock has moved on to 2.5.
    EXPECT_EQ(events[0].time, 1.5);
    EXPECT_TRUE(platform->TakeEvents().empty());
    EXPECT_EQ(platform->GetRenderer().ReadPixels().height, 6);
}

// The rows build on one another. The second shows that theirs is 499 s ahead, so 502 means 3, and
// the 80 ms up to 3.080 were waiting. After 100 s, 601.995 would give 102.995, but the drift is
// followed to 103. After the wrap, 0 belongs to 104, so 1 means 105. At 9000 that offset would
// give a time far in the future, and the present is taken instead.
TEST(ForeignClock, TakesOutWaitsAndFollowsAClockThatDriftsOrJumps) {
    const struct {
        const char* what;
        double theirs, now, expected;
    } events[] = {
        {"the first has waited, but nothing shows it", 500, 1.030, 1.030},
        {"one is seen at once", 501, 2, 2},
        {"one waits for a long frame", 502, 3.080, 3},
        {"theirs has lost 5 ms in 100 s", 601.995, 103, 103},
        {"theirs wraps round", 0, 104, 104},
        {"a wait after that", 1, 105.040, 105},
        {"theirs jumps ahead", 9000, 106, 106},
    };
    // One clock for all rows: each result depends on the events before it.
    ForeignClock clock;
    for (const auto& [what, theirs, now, expected] : events)
        EXPECT_NEAR(clock.ToOurs(theirs, now), expected, 0.0002) << what;
}

TEST(Platform, LooksForADisplayWithoutAWord) {
    // The variables stay unset for the tests that run later in this process.
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR"}) unsetenv(name);
    const ManualClock clock;
    testing::internal::CaptureStderr();
    OpenPlatform(clock, {});
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

TEST(Png, KeepsPixelsAndTextsAndDropsAlphaOnRequest) {
    Bitmap picture(3, 2, kRed);
    picture.At(2, 1) = {10, 20, 30, 40};

    const Bytes file = Png::Encode(picture, Png::Channels::Rgba, {{"border", "1 2 3 4"}});
    EXPECT_EQ(*Png::Decode(file), picture);
    EXPECT_EQ(Png::Inspect(file)->texts.at("border"), "1 2 3 4");
    // Without the alpha channel the pixel comes back opaque, with its colours unchanged: they are
    // not multiplied by the lost alpha of 40.
    EXPECT_EQ(Png::Decode(Png::Encode(picture, Png::Channels::Rgb))->At(2, 1), (Pixel{10, 20, 30, 255}));
}

// One flipped bit in any byte must be noticed, whether it hits the signature, a length, the data
// or a checksum. The cuts run from the empty file to the one that lacks its last byte.
TEST(Png, RefusesEveryCutAndEveryChangedByte) {
    const Bytes file = Png::Encode(Bitmap(3, 2, kRed), Png::Channels::Rgba);
    for (std::size_t i = 0; i < file.size(); ++i) {
        Bytes changed = file;
        changed[i] ^= 0x40;
        EXPECT_FALSE(Png::Inspect(changed)) << i;
        EXPECT_FALSE(Png::Inspect(ByteView(file).first(i))) << i;
    }
}

}  // namespace
}  // namespace Engine
