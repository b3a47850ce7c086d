#pragma once

#include "engine/input/Touches.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/solid/Cube.h"
#include "engine/motion/solid/FreeBody.h"
#include "engine/stream/ReactiveValue.h"

namespace Zentile {

/// The lottery's cube, which the player turns with a finger or the mouse, anywhere on the screen but on a
/// button. Let go slowly it springs back; flicked, it spins faster and faster until the spin ends.
class CubeSpinner final : public Engine::Component {
public:
    enum class CubeState { In = 0, Idle = 1, Back = 2, Spin = 3, End = 4 };

    CubeState State() const { return _state.Get(); }

    Engine::Stream<> OnSpin() const { return OnBecome(CubeState::Spin); }
    Engine::Stream<> OnEnd() const { return OnBecome(CubeState::End); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override;
    void Enabled() override { _tracking = Engine::Touches::Track(); }
    void Disabled() override { _tracking = {}; }
    void Start() override;
    void Update() override;

    Engine::Stream<> OnBecome(CubeState state) const;
    void BuildBackSequence();
    void Enter(CubeState state);
    void Accelerate();

    void Follow(const Engine::Touch& touch);
    void Meet(const Engine::Touch& touch);
    void Grab(const Engine::Touch& touch);
    void Release(float leastVelocity);
    /// Turns the cube for a drag, and gives the angular velocity of this frame's turn.
    Engine::Vector3 Turn(Engine::Vector2 drag, float degrees);

    /// How far a drag turns the cube, in degrees for each pixel.
    float _speed = 1;
    /// The limit of the cube's angular velocity, in radians a second. The spin ends a little below it.
    float _maxVelocity = 30;
    /// The cube's animator. It needs the triggers "Start", "Expand" and "Spin", the flag "Shrink", and the
    /// states "In" and "Spin", which both end by themselves.
    Engine::Ref<Engine::Animator> _animator;
    /// The background's animator, whose "Play" is set for as long as the cube spins.
    Engine::Ref<Engine::Animator> _backgroundAnimator;
    /// The particles, which are turned to point along the axis of the drag.
    Engine::Ref<Engine::Particles> _particle;

    Engine::Ref<Engine::Cube> _cube;
    Engine::Ref<Engine::FreeBody> _rigid;
    Engine::Subscription _tracking;

    Engine::ReactiveValue<CubeState> _state{*this, CubeState::In};
    /// The cube's angular velocity at its last turn by hand, in radians a second. After the release it serves
    /// as the torque of the spin.
    Engine::Vector3 _velocity;
    /// The `Touch::time` of that turn.
    double _turnedAt = 0;
    Engine::Tween _backSequence;
    Engine::Rotation _releasedAt;
    std::optional<Engine::ContactId> _lastMet;
    /// Whether the last contact was met on a button, to which it then belongs.
    bool _isOnButton = false;
    Engine::Vector2 _lastMousePosition;
};

}  // namespace Zentile
