#include "engine/controls/ScrollPhysics.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

/// The rates at which a glide slows down and at which the spring pulls back, both per second.
constexpr float kFriction = 2.5f;
constexpr float kSpringRate = 16;

/// The part of a pull that content follows at its very end.
constexpr float kGive = 0.5f;

/// Motion ends below this speed (canvas units per second) and distance (canvas units), which cannot be seen.
constexpr float kRestingSpeed = 8;
constexpr float kRestingDistance = 0.25f;

}  // namespace

void ScrollPhysics::Coast(float seconds) {
    const float left = std::exp(-kFriction * seconds);
    position += velocity * (1 - left) / kFriction;
    velocity *= left;
    if (std::abs(velocity) < kRestingSpeed) velocity = 0;
}

void ScrollPhysics::SpringBack(float seconds) {
    const float left = std::exp(-kSpringRate * seconds);
    const float push = velocity + kSpringRate * position;
    position = (position + push * seconds) * left;
    velocity = (velocity - kSpringRate * push * seconds) * left;
    if (std::abs(position) < kRestingDistance && std::abs(velocity) < kRestingSpeed) *this = {};
}

float ScrollPhysics::Yield(float pull, float viewLength) {
    return pull == 0 ? 0 : kGive * pull * viewLength / (viewLength + kGive * std::abs(pull));
}

float ScrollPhysics::PullFor(float yield, float viewLength) {
    return yield * viewLength / (kGive * std::max(viewLength - std::abs(yield), 1.0f));
}

}  // namespace Engine
