/*
 * Draws a cube in a real scene and turns it by hand, by physics and by tween. Load builds a fresh
 * scene and points `cube` and `rigid` at its components, so a test must load before it uses them
 * and may load again for another run. Expected values are worked out by hand, and uneven frames
 * show that they do not depend on the frame rate.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "engine/motion/Tween.h"
#include "engine/motion/solid/FreeBody.h"
#include "engine/motion/testing/UnevenSteps.h"
#include "engine/testing/Picture.h"

namespace Engine::Testing {
namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;

class CubeTest : public testing::Test {
protected:
    void Load(std::string_view body = "{damping: 0}", std::string_view camera = "{}") {
        app.LoadScene(
            fmt::format("- {{name: Canvas, Canvas: , children: [{{name: Cube, Rect: {{size: 1080}}, "
                        "Cube: {{camera: {}}}, FreeBody: {}}}]}}",
                        camera, body));
        cube = app.Find<Cube>("Canvas/Cube");
        rigid = app.Find<FreeBody>("Canvas/Cube");
    }

    TestApplication app;
    Ref<Cube> cube;
    Ref<FreeBody> rigid;
};

TEST_F(CubeTest, IsDrawnInPerspectiveAndInsideItsRect) {
    app.Inject(ResizeEvent{{140, 280}});
    Load();
    app.Step();
    // Whatever is not black counts as the cube. Seen from the front, an edge of 70 at seven
    // eighths of the distance appears as 70 / (7/8) = 80 pixels.
    const auto lit = [] { return 140 * 280 - Picture::Take().Count({0, 0, 0}); };
    EXPECT_EQ(lit(), 80 * 80) << "its edge is 70, and its front an eighth of the distance nearer";

    cube->SetRotation(Rotation::FromDegrees({35, 45, 0}));
    EXPECT_GT(lit(), 80 * 80);
    const Picture picture = Picture::Take();
    // The rect is a square of 140 pixels centred in a height of 280, so it covers rows 70 to 209.
    // These are the middles of its four sides, which even the turned cube must leave black.
    for (const Vector2 rim : {Vector2{70, 209}, {70, 70}, {0, 140}, {139, 140}}) {
        EXPECT_TRUE(picture.Shows(rim, {0, 0, 0}));
    }
}

TEST_F(CubeTest, ItsNearSideFollowsADragHoweverTheCameraStands) {
    Load("{}", "{pitch: 25, yaw: -40}");
    const Camera& camera = cube->GetCamera();
    EXPECT_GT(camera.Position().y, 0);
    for (const Vector2 drag : {Vector2{1, 0}, {0, 1}, {-0.6f, 0.8f}}) {
        cube->SetRotation({});
        // The axis is the drag crossed with the view direction, which moves the point nearest the
        // camera along the drag itself. The drags have length 1, so they compare directly with the
        // normalized projection.
        cube->Turn(Cross(camera.Right() * drag.x + camera.Up() * drag.y, camera.Forward()), 10 * kDegree);
        const Vector2 seen = camera.Project(cube->GetRotation() * -camera.Forward());
        EXPECT_NEAR((seen / seen.Length() - drag).Length(), 0, 1e-4);
    }
}

TEST_F(CubeTest, SpinsTheSameAtAnyFrameRate) {
    std::vector<Rotation> ends;
    for (unsigned seed = 0; seed < 3; ++seed) {
        Load("{inertia: 2, damping: 1}");
        rigid->AddImpulse({0, 6, 0});
        // The extra 0.01 keeps the end clear of a step's border, so that rounding cannot change
        // the fifty steps of 0.02.
        UnevenSteps(app, seed).StepFor(1.01);
        EXPECT_NEAR(rigid->AngularVelocity().y, 3 * std::pow(0.98, 50), 1e-4);
        ends.push_back(cube->GetRotation());
        EXPECT_NEAR(ends.back().RadiansTo(ends.front()), 0, 1e-4);
    }
    // The steps turn it by 3 * (1 - 0.98^50) = 1.907, and the 0.01 left over adds 0.011 at the
    // final speed of 1.093.
    EXPECT_NEAR(ends.front().RadiansTo({}), 1.918, 1e-3);
}

TEST_F(CubeTest, AccelerationIgnoresInertiaAndStopsAtTheLimit) {
    Load("{inertia: 50, damping: 0}");
    rigid->SetMaxAngularVelocity(12);
    const auto accelerateFor = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            rigid->AddAcceleration({10, 0, 0});
            app.Step(0.02);
        }
    };
    accelerateFor(50);
    EXPECT_NEAR(rigid->AngularVelocity().x, 10, 1e-3);
    // Another second would give 20 without the limit.
    accelerateFor(50);
    EXPECT_NEAR(rigid->AngularVelocity().x, 12, 1e-3);
}

TEST_F(CubeTest, SpringsBackTheShortestWay) {
    Load();
    // 300 degrees is the same as -60, so half of the way back is -30, not 150.
    cube->Turn({0, 0, 1}, 300 * kDegree);
    Tween::Turn(*cube, {}, 0.7f, Ease::BackInOut);
    UnevenSteps steps(app, 1);
    steps.StepFor(0.35);
    EXPECT_NEAR(cube->GetRotation().RadiansTo(Rotation::FromDegrees({0, 0, -30})), 0, 1e-3);
    steps.StepFor(0.2);
    EXPECT_NEAR(cube->GetRotation().RadiansTo(Rotation::FromDegrees({0, 0, 3})), 0, 1e-3) << "it overshoots";
    steps.StepFor(0.2);
    EXPECT_NEAR(cube->GetRotation().RadiansTo({}), 0, 1e-5);
}

}  // namespace
}  // namespace Engine::Testing
