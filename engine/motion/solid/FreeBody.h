#pragma once

#include "engine/motion/Movers.h"
#include "engine/motion/solid/Cube.h"

namespace Engine {

/// Lets the `Cube` beside it spin freely. Its velocity changes in fixed steps, whatever the frame rate; the
/// cube turns smoothly in between. Velocities are axes in space whose length is in radians a second.
class FreeBody final : public Component {
public:
    static constexpr double kFixedStep = 0.02;

    Vector3 AngularVelocity() const { return _velocity; }
    /// The velocity is clamped to the greatest angular velocity.
    void SetAngularVelocity(Vector3 velocity);
    void SetMaxAngularVelocity(float limit);

    /// Changes the velocity at once, the less the greater the `inertia`.
    void AddImpulse(Vector3 torque) { SetAngularVelocity(_velocity + torque / _inertia); }
    /// Acts for one fixed step, whatever the inertia. Calls before that step add up.
    void AddAcceleration(Vector3 acceleration);

    void Describe(Fields& fields) override;

private:
    friend class Movers<FreeBody>;

    void AddNeeded(Object& object) override { object.GetOrAdd<Cube>(); }
    void Enabled() override { Movers<FreeBody>::Rouse(*this); }

    bool Advance(float seconds);
    void TakeFixedStep();

    float _inertia = 1;
    /// The part of its velocity that it loses in a second.
    float _damping = 0.05f;
    float _maxAngularVelocity = 30;

    Vector3 _velocity;
    Vector3 _acceleration;
    double _untilStep = kFixedStep;
    bool _isRoused = false;
};

}  // namespace Engine
