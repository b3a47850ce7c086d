/*
 * Turns scripted gestures into platform events with time stamps. Every gesture ends in `Send`,
 * which stamps the event, injects it at once and leaves `_time` at that stamp, so that the next
 * one follows on from there. `Wait` and `At` only move `_time`; nothing sleeps. `Done` waits for
 * the frames in which the interface takes the events in.
 */
#include "engine/input/Hand.h"

#include "engine/canvas/Rect.h"
#include "engine/input/Input.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Scenes.h"
#include "engine/platform/Platform.h"
#include "engine/task/Waits.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

constexpr double kReportsPerSecond = 240;

const Object& ObjectAt(std::string_view path) {
    const Ref<Object> object = Scenes::FindObject(path);
    if (!object) throw ArgumentError(fmt::format("there is no '{}' to touch", path));
    return *object;
}

}  // namespace

// The position is worked out here, once; the spot does not follow an object that moves later.
Spot::Spot(const Object& object, Vector2 fraction)
    : position(object.Get<Rect>()->WorldBounds().At(fraction)), object(object) {}

Spot::Spot(std::string_view path, Vector2 fraction) : Spot(ObjectAt(path), fraction) {}

void Spot::RequireActive() const {
    if (object && !object->IsActiveInHierarchy())
        throw ArgumentError(fmt::format("'{}' cannot be tapped: it is inactive", object->Path()));
}

Hand& Hand::At(double realSeconds) {
    _time = realSeconds;
    return *this;
}

Hand& Hand::Wait(double seconds) {
    return At(NextTime() + seconds);
}

Hand& Hand::Press(Spot spot) {
    _position = spot.position;
    return SendFinger(FingerEvent::Phase::Down);
}

Hand& Hand::MoveTo(Spot spot, double seconds) {
    const Vector2 way = spot.position - _position;
    // At least one report is sent, so a move of 0 seconds still jumps to its goal. A move of 0.1
    // seconds gives 24.
    const int reports = std::max(1, static_cast<int>(std::lround(seconds * kReportsPerSecond)));
    // Counting what is left makes the last factor 0, so the finger ends exactly on the spot,
    // without rounding error.
    for (int left = reports - 1; left >= 0; --left) {
        _position = spot.position - way * (static_cast<float>(left) / static_cast<float>(reports));
        Wait(seconds / reports).SendFinger(FingerEvent::Phase::Move);
    }
    return *this;
}

Hand& Hand::Lift() {
    return SendFinger(FingerEvent::Phase::Up);
}

Hand& Hand::Cancel() {
    return SendFinger(FingerEvent::Phase::Cancel);
}

Hand& Hand::Send(PlatformEvent::Detail detail) {
    // A moment that has already passed becomes now, so stamps never run backwards within a hand.
    _time = NextTime();
    _lastSentInFrame = Time::Frame();
    Services::Get<Platform>().Inject({_time, std::move(detail)});
    return *this;
}

bool Hand::IsDone() const {
    // The stamp may pass before the input step has run, and a pointer may hold a lift back for a
    // later frame, so time alone does not settle it.
    return Time::Frame() > _lastSentInFrame && Time::HasPassed(_time, Time::Real()) &&
           !Input::HasQueuedEvents();
}

Task<> Hand::Done() const {
    // The condition owns a copy, since the hand is often a temporary that is gone before the wait
    // ends.
    return WaitUntil([hand = *this] { return hand.IsDone(); });
}

double Hand::NextTime() const {
    return std::max(_time, Time::Real());
}

}  // namespace Engine
