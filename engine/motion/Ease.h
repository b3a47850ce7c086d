#pragma once

#include <span>

#include "engine/base/EnumNames.h"

namespace Engine {

/// How a motion spreads over its time. "In" starts slowly, "Out" ends slowly; the "Back" curves overshoot.
enum class Ease {
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadraticIn,
    QuadraticOut,
    QuadraticInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuarticIn,
    QuarticOut,
    QuarticInOut,
    QuinticIn,
    QuinticOut,
    QuinticInOut,
    BackIn,
    BackOut,
    BackInOut,
};

std::span<const EnumName<Ease>> NamesOf(Ease);

/// Each function maps the part of the time that has passed, 0 to 1, to the part of the way that is done.
/// `Linear` and the sine curves go on beyond that range; the others stop at its ends.
namespace EaseFunction {

float Apply(Ease function, float control);

float Linear(float control);
float SineIn(float control);
float SineOut(float control);
float SineInOut(float control);
float PowerIn(float control, float kernel);
float PowerOut(float control, float kernel);
float PowerInOut(float control, float kernel);

}  // namespace EaseFunction

}  // namespace Engine
