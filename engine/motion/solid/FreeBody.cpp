/*
 * Spins a cube by its angular velocity, while acceleration and damping act only at fixed steps.
 * Advance cuts the frame's time at the step boundaries, and _untilStep carries the unfinished part
 * into the next frame. Its result says whether any motion is left.
 */
#include "engine/motion/solid/FreeBody.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

const Registration<FreeBody> registration;

/// Slower than this, in radians a second, it comes to rest.
constexpr float kLeastVelocity = 1e-3f;

}  // namespace

void FreeBody::Describe(Fields& fields) {
    fields.Optional("inertia", _inertia);
    fields.Optional("damping", _damping);
    fields.Optional("maxAngularVelocity", _maxAngularVelocity);
    if (!(_inertia > 0)) fields.Fail("inertia", "must be more than 0");
}

void FreeBody::SetAngularVelocity(Vector3 velocity) {
    _velocity =
        velocity.Length() > _maxAngularVelocity ? velocity.Normalized() * _maxAngularVelocity : velocity;
    Movers<FreeBody>::Rouse(*this);
}

void FreeBody::SetMaxAngularVelocity(float limit) {
    _maxAngularVelocity = limit;
    // Set again so that a lower limit also clamps the present velocity.
    SetAngularVelocity(_velocity);
}

void FreeBody::AddAcceleration(Vector3 acceleration) {
    _acceleration += acceleration;
    Movers<FreeBody>::Rouse(*this);
}

bool FreeBody::Advance(float seconds) {
    if (!IsRunning()) return false;
    const Ref<Cube> cube = GetObject().Get<Cube>();
    for (double remaining = seconds; remaining > 0;) {
        // With a full step ahead, a frame of 0.05 s turns the cube for 0.02, 0.02 and 0.01 s and
        // leaves 0.01 s until the next step.
        const double span = std::min(remaining, _untilStep);
        cube->Turn(_velocity, static_cast<float>(_velocity.Length() * span));
        remaining -= span;
        _untilStep -= span;
        if (Time::HasPassed(_untilStep, 0)) TakeFixedStep();
    }
    return _velocity != Vector3{} || _acceleration != Vector3{};
}

void FreeBody::TakeFixedStep() {
    constexpr auto kStep = static_cast<float>(kFixedStep);
    // The exchange clears the acceleration, so it acts once. The lower bound of 0 keeps strong
    // damping from reversing the spin.
    const Vector3 velocity =
        (_velocity + std::exchange(_acceleration, {}) * kStep) * std::max(0.f, 1 - _damping * kStep);
    // Damping only ever multiplies, so without this cut the velocity would creep towards zero for
    // a long time.
    SetAngularVelocity(velocity.Length() < kLeastVelocity ? Vector3{} : velocity);
    _untilStep += kFixedStep;
}

}  // namespace Engine
