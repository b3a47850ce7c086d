/*
 * Bends a progress value, normally from 0 to 1, along the curve that an Ease names, and lists the
 * names of the curves. Apply picks the function. The power and back curves build their Out form by
 * turning the In form around, and their InOut form by joining both at half size. These clamp their
 * input to 0 to 1, while Linear and the sine curves do not.
 */
#include "engine/motion/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Engine {

std::span<const EnumName<Ease>> NamesOf(Ease) {
    // Static, because the returned span only points at the table.
    static constexpr EnumName<Ease> kNames[] = {
        {Ease::Linear, "Linear"},
        {Ease::SineIn, "SineIn"},
        {Ease::SineOut, "SineOut"},
        {Ease::SineInOut, "SineInOut"},
        {Ease::QuadraticIn, "QuadraticIn"},
        {Ease::QuadraticOut, "QuadraticOut"},
        {Ease::QuadraticInOut, "QuadraticInOut"},
        {Ease::CubicIn, "CubicIn"},
        {Ease::CubicOut, "CubicOut"},
        {Ease::CubicInOut, "CubicInOut"},
        {Ease::QuarticIn, "QuarticIn"},
        {Ease::QuarticOut, "QuarticOut"},
        {Ease::QuarticInOut, "QuarticInOut"},
        {Ease::QuinticIn, "QuinticIn"},
        {Ease::QuinticOut, "QuinticOut"},
        {Ease::QuinticInOut, "QuinticInOut"},
        {Ease::BackIn, "BackIn"},
        {Ease::BackOut, "BackOut"},
        {Ease::BackInOut, "BackInOut"},
    };
    return kNames;
}

namespace EaseFunction {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float BackIn(float control) {
    constexpr float kPull = 1.70158f;  // Gives an overshoot of a tenth of the way.
    const float c = std::clamp(control, 0.f, 1.f);
    // Negative until control reaches about 0.63: at 0.5 it is 0.25 * (0.5 - 0.851), about -0.088.
    // Callers must not count on results from 0 to 1.
    return c * c * (c + kPull * (c - 1));
}

float BackOut(float control) {
    // BackIn turned half a circle, so it rises above 1 before settling: at 0.5 it gives about
    // 1.088.
    return 1 - BackIn(1 - control);
}

float BackInOut(float control) {
    // Both halves give 0.5 in the middle, so there is no jump.
    return control <= 0.5f ? 0.5f * BackIn(2 * control) : 0.5f + 0.5f * BackOut(2 * control - 1);
}

}  // namespace

float Linear(float control) {
    return control;
}
float SineIn(float control) {
    // Outside 0 to 1 the curve turns back instead of holding its end value: 1.5 gives about 0.29.
    return 1 - std::abs(std::cos(control * 0.5f * kPi));
}
float SineOut(float control) {
    return std::abs(std::sin(control * 0.5f * kPi));
}
float SineInOut(float control) {
    return 0.5f - std::cos(control * kPi) * 0.5f;
}
float PowerIn(float control, float kernel) {
    // Clamping also keeps negative bases from pow, which gives NaN for them when the kernel is not
    // whole.
    return std::pow(std::clamp(control, 0.f, 1.f), kernel);
}
float PowerOut(float control, float kernel) {
    // With control 0.5 and kernel 3 this is 1 - 0.125 = 0.875.
    return 1 - PowerIn(1 - control, kernel);
}

float PowerInOut(float control, float kernel) {
    // With kernel 2, control 0.25 gives 0.5 * 0.25 = 0.125 and control 0.75 gives 0.5 + 0.5 * 0.75
    // = 0.875.
    return control <= 0.5f ? 0.5f * PowerIn(2 * control, kernel)
                           : 0.5f + 0.5f * PowerOut(2 * control - 1, kernel);
}

float Apply(Ease function, float control) {
    // Having no default lets compilers warn about an Ease without a case.
    switch (function) {
        case Ease::Linear: break;
        case Ease::SineIn: return SineIn(control);
        case Ease::SineOut: return SineOut(control);
        case Ease::SineInOut: return SineInOut(control);
        case Ease::QuadraticIn: return PowerIn(control, 2);
        case Ease::QuadraticOut: return PowerOut(control, 2);
        case Ease::QuadraticInOut: return PowerInOut(control, 2);
        case Ease::CubicIn: return PowerIn(control, 3);
        case Ease::CubicOut: return PowerOut(control, 3);
        case Ease::CubicInOut: return PowerInOut(control, 3);
        case Ease::QuarticIn: return PowerIn(control, 4);
        case Ease::QuarticOut: return PowerOut(control, 4);
        case Ease::QuarticInOut: return PowerInOut(control, 4);
        case Ease::QuinticIn: return PowerIn(control, 5);
        case Ease::QuinticOut: return PowerOut(control, 5);
        case Ease::QuinticInOut: return PowerInOut(control, 5);
        case Ease::BackIn: return BackIn(control);
        case Ease::BackOut: return BackOut(control);
        case Ease::BackInOut: return BackInOut(control);
    }
    // Also reached by a value that matches no case, which therefore moves linearly.
    return Linear(control);
}

}  // namespace EaseFunction

}  // namespace Engine
