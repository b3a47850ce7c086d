/*
 * Compares whole rendered pictures instead of values, to show that the same moment looks the same
 * however it was reached: by even frames, by uneven ones or by a seek. The fixture loads one
 * object with two images, Ring and Spark, and puts the component under test on it. Particles are
 * also checked through their counts and states while they are paused, stopped or burst.
 */
#include <gtest/gtest.h>

#include "engine/motion/Particles.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/testing/UnevenSteps.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "engine/platform/Png.h"
#include "engine/testing/Picture.h"

namespace Engine::Testing {
namespace {

class MotionPictureTest : public testing::Test {
protected:
    MotionPictureTest() { app.Inject(ResizeEvent{{216, 384}}); }

    void Load(std::string_view component) {
        app.LoadScene(fmt::format(R"(
- name: Canvas
  Canvas:
  children:
    - name: Thing
      Rect: {{size: 200}}
      Group:
      {}
      children: [{{name: Ring, Image: }}, {{name: Spark, Rect: {{size: 40}}, Image: }}]
)",
                                  component));
    }

    // Encodes a plain picture of 4 by 4 pixels in memory, so that the sprites go through the real
    // decoder without files on disk.
    void AddSprite(std::string_view name, Pixel colour) {
        app.AddResource(name, AsText(Png::Encode(Bitmap(4, 4, colour), Png::Channels::Rgba)));
    }

    TestApplication app;
};

// The leading line break and the indent let the same text stand below a state of an animator and
// below a track of a timeline.
constexpr std::string_view kCurves = R"(
    animate:
      Group.alpha: {0: 0, 0.25: 1}
      Ring/Rect.scale: {0: 4, 1 SineOut: 1}
      Ring/Rect.rotation: {0: 0, 1: 90}
      Ring/Image.sprite: {0: Red.png, 0.4: Green.png, 0.9: ~}
      Ring/Image.fill: {0: 0, 1: 1}
      Spark/Rect.x: {0: -400, 1: 400}
      Spark/Graphic.color: {0: "#0000FF", 1: "#FFFFFF"})";

TEST_F(MotionPictureTest, AMomentLooksTheSameByPlayByUnevenFramesAndBySeek) {
    AddSprite("Red.png", {255, 0, 0, 255});
    AddSprite("Green.png", {0, 255, 0, 255});
    app.AddResource(
        "Marker.animator",
        fmt::format("states:\n  Marker:{}\n  Wait: {{animate: {{Spark/active: false, Ring/Rect.y: 90}}}}",
                    kCurves));
    app.AddResource("Marker.timeline", fmt::format("tracks:\n  -{}", kCurves));
    constexpr std::string_view kAnimator = "Animator: {controller: Marker.animator}";
    constexpr std::string_view kPlayer = "TimelinePlayer: {timeline: Marker.timeline, playsAtStart: true}";

    Load(kAnimator);
    // 40 / 64 is exactly 0.625 in binary, so the frames add up without rounding. At that time the
    // fade is over and Ring shows the green sprite, which the next check counts.
    for (int frame = 0; frame < 40; ++frame) app.Step(1.0 / 64);
    const Picture played = Picture::Take();
    EXPECT_GT(played.Count({0, 1, 0}), 500);

    Animator& animator = app.Find<Animator>("Canvas/Thing");
    // Wait hides Spark and moves Ring, so the seek back has to restore what another state changed,
    // not just set the curves.
    animator.Play("Wait");
    EXPECT_GT(Picture::Take().Differences(played), 500);
    animator.Play("Marker", 0.625f);
    app.Step();
    EXPECT_EQ(Picture::Take().Differences(played), 0);

    for (const std::string_view component : {kAnimator, kPlayer}) {
        Load(component);
        UnevenSteps(app, 2).StepFor(0.625);
        EXPECT_EQ(Picture::Take().Differences(played), 0) << component;
    }
    // The player from the last round of the loop runs past its end here, so the seek goes
    // backwards from the final picture.
    app.StepFor(1);
    app.Find<TimelinePlayer>("Canvas/Thing").SetTime(0.625);
    EXPECT_EQ(Picture::Take().Differences(played), 0);
}

constexpr std::string_view kFountain =
    "Particles: {color: \"#FF0000\", rate: 41, life: [0.3, 0.6], speed: 900, spread: 20, playsWhenEnabled: "
    "true}";

TEST_F(MotionPictureTest, ParticlesAreTheSameAtAnyFrameRateAndTurnWithTheirRect) {
    Load(kFountain);
    app.StepFor(0.9);
    const Picture even = Picture::Take();
    Load(kFountain);
    UnevenSteps(app, 1).StepFor(0.9);
    EXPECT_EQ(Picture::Take().Differences(even), 0);

    const auto redAbove = [](const Picture& picture) {
        // The first half of the pixels is the upper half of the picture. Only pure, opaque red
        // counts.
        const auto& pixels = picture.Pixels().pixels;
        return std::count(pixels.begin(), pixels.begin() + std::ssize(pixels) / 2, Pixel{255, 0, 0, 255});
    };
    EXPECT_GT(redAbove(even), 100);
    // No step follows, so particles already in flight must turn with the rect at once.
    app.Find<Rect>("Canvas/Thing").SetRotation(180);
    EXPECT_EQ(redAbove(Picture::Take()), 0);
}

TEST_F(MotionPictureTest, PausedParticlesFreezeAndStoppedOnesLiveOutTheirLives) {
    Load(kFountain);
    Particles& fountain = app.Find<Particles>("Canvas/Thing");
    app.StepFor(1);
    fountain.Pause();
    const Picture paused = Picture::Take();
    app.StepFor(1);
    EXPECT_EQ(Picture::Take().Differences(paused), 0);
    // Paused is a state of its own, neither playing nor stopped.
    EXPECT_FALSE(fountain.IsPlaying() || fountain.IsStopped());

    fountain.Play();
    app.StepFor(1);
    fountain.Stop();
    // The shortest life is 0.3, so the latest particles are still there after 0.1. After 0.7 even
    // the longest life of 0.6 is over.
    app.StepFor(0.1);
    EXPECT_TRUE(fountain.IsStopped());
    EXPECT_GT(fountain.Count(), 0u);
    app.StepFor(0.6);
    EXPECT_EQ(fountain.Count(), 0u);
}

TEST_F(MotionPictureTest, ABurstWaitsUntilItIsEnabledCanBeRepeatedAndStopsByItself) {
    Load("Particles: {burst: 10, life: 0.5}");
    Particles& burst = app.Find<Particles>("Canvas/Thing");
    burst.SetEnabled(false);
    // Played while disabled, the burst must not use up its life of 0.5 during the second that
    // follows.
    burst.Play();
    app.StepFor(1);
    burst.SetEnabled(true);
    app.StepFor(0.3);
    burst.Play();
    // The first ten are 0.3 old and still alive, so ten more make 20. After another 0.3 only the
    // second ten remain, and 0.3 later these are gone too.
    EXPECT_EQ(burst.Count(), 20u);
    app.StepFor(0.3);
    EXPECT_TRUE(burst.IsPlaying());
    app.StepFor(0.3);
    EXPECT_TRUE(burst.IsStopped());
}

}  // namespace
}  // namespace Engine::Testing
