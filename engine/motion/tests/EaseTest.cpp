/*
 * Checks single points of the easing curves against known values, then walks each named curve in
 * small steps to see that it is continuous and ends at 1.
 */
#include "engine/motion/Ease.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(Ease, GivesKnownValues) {
    // Linear passes 1.5 through, while QuadraticIn holds it at 1. The Back curves may leave the
    // range from 0 to 1, and a value outside the enum acts as linear.
    const struct {
        Ease ease;
        float control, expected;
    } cases[] = {
        {Ease::SineOut, 0.5f, 0.70711f},       {Ease::SineIn, 0.5f, 0.29289f},
        {Ease::SineInOut, 0.25f, 0.14645f},    {Ease::QuadraticInOut, 0.25f, 0.125f},
        {Ease::QuadraticInOut, 0.75f, 0.875f}, {Ease::CubicInOut, 0.25f, 0.0625f},
        {Ease::CubicOut, 0.5f, 0.875f},        {Ease::QuarticOut, 0.5f, 0.9375f},
        {Ease::QuinticIn, 0.5f, 0.03125f},     {Ease::Linear, 1.5f, 1.5f},
        {Ease::QuadraticIn, 1.5f, 1},          {Ease::BackOut, 0.58f, 1.1f},
        {Ease::BackInOut, 0.21f, -0.05f},      {static_cast<Ease>(99), 0.3f, 0.3f},
    };
    for (const auto& [ease, control, expected] : cases) {
        EXPECT_NEAR(EaseFunction::Apply(ease, control), expected, 1e-5) << NameOf(ease).value_or("unknown");
    }
}

TEST(Ease, EveryCurveRunsFromZeroToOneWithoutAJump) {
    for (const auto& [ease, name] : NamesOf(Ease{})) {
        float previous = 0;
        for (int step = 0; step <= 1000; ++step) {
            const float value = EaseFunction::Apply(ease, step / 1000.f);
            // Steps of 0.001 may change the value by 0.006. QuinticIn, with a slope of 5 at its
            // end, needs nearly 0.005.
            ASSERT_NEAR(value, previous, 0.006) << name << " at " << step;
            previous = value;
        }
        EXPECT_NEAR(previous, 1, 1e-6) << name;
    }
}

}  // namespace
}  // namespace Engine
