/*
 * Lets the player turn a cube by finger or mouse, and spins it when it is let go fast enough. The
 * state steers it all: Enter reacts to a change, while Update follows touches in Idle and Back and
 * accelerates the body in Spin and End. A new contact goes through Meet and Grab, and Turn then
 * yields the angular velocity by which Release picks Back or Spin. Back returns the cube to its
 * unturned position and to Idle; Spin leads to End.
 */
#include "scenes/lottery/result/CubeSpinner.h"

#include <numbers>

#include "engine/canvas/Rect.h"
#include "engine/content/Registration.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/input/PointerHandlers.h"
#include "engine/time/Time.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<CubeSpinner> registration;

constexpr float kRadiansPerDegree = std::numbers::pi_v<float> / 180;
constexpr float kBackSeconds = 0.7f;

/// The slowest release that spins the cube, and how far below its limit the spin ends, in radians a second.
constexpr float kLeastFingerFlick = 3;
constexpr float kLeastMouseFlick = 4;
constexpr float kEndMargin = 5;

/// A finger turns the cube by its movement. The mouse turns it in every frame, by this part of its distance
/// from where it was pressed.
constexpr float kMouseShare = 0.1f;

/// The touch that turns the cube: the first finger, or else the mouse.
std::optional<Touch> LeadingTouch() {
    const std::vector<Touch>& touches = Touches::Active();
    if (touches.empty()) return std::nullopt;
    const auto finger = std::ranges::find_if_not(touches, &Touch::IsMouse);
    return finger == touches.end() ? touches.front() : *finger;
}

}  // namespace

void CubeSpinner::Describe(Fields& fields) {
    fields.Optional("speed", _speed);
    fields.Optional("maxVelocity", _maxVelocity);
    fields.Required("animator", _animator);
    fields.Required("backgroundAnimator", _backgroundAnimator);
    fields.Optional("particle", _particle);
}

void CubeSpinner::AddNeeded(Object& object) {
    _cube = object.GetOrAdd<Cube>();
    _rigid = object.GetOrAdd<FreeBody>();
}

Stream<> CubeSpinner::OnBecome(CubeState state) const {
    return _state.Values().Filter([state](CubeState now) { return now == state; }).WithoutValues();
}

void CubeSpinner::Start() {
    _rigid->SetMaxAngularVelocity(_maxVelocity);
    _animator->SetTrigger("Start");
    _animator->OnLeft("In").Subscribe(*this, [this] { _state.Set(CubeState::Idle); });
    // A spin ends here or in Accelerate, whichever comes first: when its animation is left, or
    // when the body nears its top speed.
    _animator->OnLeft("Spin").Subscribe(*this, [this] { _state.Set(CubeState::End); });
    // Built before the subscription below, because Enter pauses the sequence at whatever state it
    // is given.
    BuildBackSequence();
    _state.Values().Subscribe(*this, [this](CubeState state) { Enter(state); });
}

void CubeSpinner::BuildBackSequence() {
    const auto turnBack = [this](float part) {
        // The part runs from 0 at the release to 1 at no rotation, and the easing swings slightly
        // past both ends. The start is read from the member at each step, so the one sequence
        // serves every return.
        _cube->SetRotation(Rotation::Between(_releasedAt, {}, part));
    };
    _backSequence = Tween::Sequence(*this);
    _backSequence.Append(Tween::Value(*this, kBackSeconds, turnBack, Ease::BackInOut))
        .KeepAtEnd()
        .OnStart([this] { _velocity = {}; })
        .OnComplete([this] { _state.Set(CubeState::Idle); });
}

void CubeSpinner::Enter(CubeState state) {
    // A grab during Back would otherwise leave the tween running, which would overwrite the
    // player's turning.
    _backSequence.Pause();
    switch (state) {
        case CubeState::In: break;
        case CubeState::Idle:
            _velocity = {};
            _rigid->SetAngularVelocity({});
            break;
        case CubeState::Back:
            // Must be stored before the restart, which begins from this rotation.
            _releasedAt = _cube->GetRotation();
            _backSequence.Restart();
            break;
        case CubeState::Spin:
            _backgroundAnimator->SetTrigger("Play");
            _animator->SetTrigger("Spin");
            // The release velocity gives the first push, and Accelerate then adds the same vector
            // in each frame, so a faster flick also gains speed faster.
            _rigid->AddImpulse(_velocity);
            break;
        case CubeState::End: _backgroundAnimator->SetBool("Play", false); break;
    }
}

void CubeSpinner::Update() {
    if (State() == CubeState::Spin || State() == CubeState::End) return Accelerate();
    const bool isInteractable = State() == CubeState::Idle || State() == CubeState::Back;
    if (const std::optional<Touch> touch = LeadingTouch(); touch && isInteractable) Follow(*touch);
}

void CubeSpinner::Accelerate() {
    _rigid->AddAcceleration(_velocity);
    // The body's speed is capped at the maximum, so a test for exceeding it would not pass; the
    // margin puts the end within reach. With a maximum of 20 the spin ends above 15.
    if (_rigid->AngularVelocity().Length() > _maxVelocity - kEndMargin) _state.Set(CubeState::End);
}

void CubeSpinner::Follow(const Touch& touch) {
    if (touch.phase == TouchPhase::Cancelled) return;
    // A new contact is not told by its phase: it may have begun while the cube came in, or begin and end
    // within one frame.
    if (touch.contact != _lastMet) Meet(touch);
    // Meet judges a contact once, so a press that began on a button is ignored to its end, even if
    // it slides off.
    if (_isOnButton) return;
    const Vector2 drag = touch.IsMouse() ? touch.position - _lastMousePosition : touch.movement;
    // With a speed of 0.5, a finger that moves 10 units turns the cube 5 degrees once. A mouse
    // held 100 units from its press point turns it 5 degrees in every frame.
    const float degrees = drag.Length() * _speed * (touch.IsMouse() ? kMouseShare : 1);
    const Vector3 velocity = Turn(drag, degrees);
    // A touch screen reports the lift some time after the last movement, often in a later frame.
    if (degrees > 0 || touch.IsMouse() || touch.time - _turnedAt > Touch::kRestSeconds) {
        _velocity = velocity;
        _turnedAt = touch.time;
    }
    if (touch.phase == TouchPhase::Ended) Release(touch.IsMouse() ? kLeastMouseFlick : kLeastFingerFlick);
}

void CubeSpinner::Meet(const Touch& touch) {
    _lastMet = touch.contact;
    _isOnButton = static_cast<bool>(Handlers::Nearest<PressHandler>(HitTest::Top(touch.position).Get()));
    if (!_isOnButton) Grab(touch);
}

void CubeSpinner::Grab(const Touch& touch) {
    _lastMousePosition = touch.position;
    GetObject().Get<Rect>()->SetAnchoredPosition({});
    _animator->SetBool("Shrink", true);
    // Takes the cube out of Back; Enter then pauses the return and clears the velocity of the
    // earlier release.
    _state.Set(CubeState::Idle);
}

void CubeSpinner::Release(float leastVelocity) {
    _animator->SetTrigger("Expand");
    _animator->SetBool("Shrink", false);
    // A speed equal to the limit already spins. At 3.5 radians a second a finger's release spins
    // the cube, while the mouse's sends it back.
    _state.Set(_velocity.Length() < leastVelocity ? CubeState::Back : CubeState::Spin);
}

Vector3 CubeSpinner::Turn(Vector2 drag, float degrees) {
    // Without a drag the axis below would have no direction.
    if (degrees == 0) return {};
    const Camera& camera = _cube->GetCamera();
    // The axis lies in the camera's plane at right angles to the drag: a sideways drag turns the
    // cube about the vertical, an upward one about the horizontal.
    const Vector3 axis = Cross(camera.Right() * drag.x + camera.Up() * drag.y, camera.Forward()).Normalized();
    // Measured from the camera's up direction: an axis along it gives 0, and one pointing to the
    // left gives 90 degrees after the conversion below.
    const float axisOnScreen = std::atan2(-Dot(axis, camera.Right()), Dot(axis, camera.Up()));
    if (_particle) _particle->GetObject().Get<Rect>()->SetRotation(axisOnScreen / kRadiansPerDegree);
    const Rotation before = _cube->GetRotation();
    _cube->Turn(axis, degrees * kRadiansPerDegree);
    // The speed comes from the rotation really made: 0.1 radians in a step of 0.02 seconds gives 5
    // radians a second. A step of zero gives no velocity instead of a division by zero.
    return Time::Step() > 0 ? axis * (before.RadiansTo(_cube->GetRotation()) / Time::Step()) : Vector3{};
}

}  // namespace Zentile
