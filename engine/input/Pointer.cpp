/*
 * Leads one finger from its queued touches to calls on press and drag handlers. `Dispatch` empties
 * the queue as far as the frame allows: `Press` chooses the targets, `Follow` only extends the
 * trail, and `DispatchMovement` then reports all movement since the last time as one step.
 * `Release` ends the press and decides whether it was a click. The callbacks all get the same
 * `_event`, which must be up to date before `Tell` is called.
 */
#include "engine/input/Pointer.h"

#include "engine/canvas/Canvas.h"
#include "engine/input/DoubleTapGuard.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/input/Selection.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

/// Long enough to even out a digitiser's jitter, short enough to follow the flick at the end of a slow drag.
constexpr double kTrailSeconds = 0.08;

}  // namespace

template <class Handler>
void Pointer::Tell(const Ref<Object>& object, void (Handler::*callback)(const PointerEvent&)) const {
    Handlers::Each<Handler>(object, [&](Handler& handler) { (handler.*callback)(_event); });
}

void Pointer::Dispatch() {
    while (!_queued.empty()) {
        const Touch touch = _queued.front();
        if (!_isDown && touch.phase != TouchPhase::Began) {
            // This is the cancellation of a finger that was only fed into the history.
            _queued.pop_front();
            continue;
        }
        if (touch.phase != TouchPhase::Moved) {
            // With a press, a move and a lift queued in frame 5, the press and the move are handed
            // out now, and the lift stays in the queue until frame 6. What stands behind it waits
            // too, so the order holds.
            if (_lastChangeFrame == Time::Frame()) break;
            _lastChangeFrame = Time::Frame();
        }
        _queued.pop_front();
        if (touch.phase == TouchPhase::Began) {
            Press(touch);
        } else {
            Follow(touch);
        }
        if (touch.IsOver()) Release(touch);
    }
    if (_isDown) DispatchMovement();
}

bool Pointer::IsIdle() const {
    // The frame check keeps `_lastChangeFrame` alive for as long as it still has to forbid another
    // press.
    return !_isDown && !HasQueued() && _lastChangeFrame != Time::Frame();
}

void Pointer::Press(const Touch& touch) {
    _isDown = true;
    _pressedAt = Time::Game();
    _event = {.contact = touch.contact, .position = touch.position, .pressPosition = touch.position};
    // Starts afresh, so the speed of the last touch does not leak into this one.
    _trail = {touch};

    const std::vector<Graphic*> hits = HitTest::At(touch.position);
    Object* hit = hits.empty() ? nullptr : &hits.front()->GetObject();
    // Press and drag look for their handlers separately: a button in a scrolling list may get the
    // press while the list gets the drag.
    _pressed = Handlers::Nearest<PressHandler>(hit);
    _dragged = Handlers::Nearest<DragHandler>(hit);
    DoubleTapGuard::FingerDown(_event, hits);
    const DragHandler* mover = _dragged ? Handlers::On<DragHandler>(*_dragged) : nullptr;
    // A finger that lands on a rushing list is there to stop it, so the button under it is not
    // pressed. Where both are the same object, the press goes through.
    const bool onlyStops = _pressed != _dragged && mover && mover->IsRushing();
    if (onlyStops || (_pressed && DoubleTapGuard::Covers(*_pressed))) {
        // From here on the touch has nothing to press or click, and the selection stays as it was,
        // but it can still drag.
        _pressed = nullptr;
    } else {
        Selection::SelectFrom(hit);
        Tell(_pressed, &PressHandler::PointerDown);
    }
    Tell(_dragged, &DragHandler::MayDrag);
}

void Pointer::Follow(const Touch& touch) {
    // Touches that report the same place are dropped, so the last entry tells when the finger last
    // moved. `Release` relies on this to notice a rest.
    if (touch.position == _trail.back().position) return;
    // Two entries are kept whatever their age, so that a slow movement still has a distance and a
    // time to give a speed.
    _trail.push_back(touch);
    while (_trail.size() > 2 && _trail.front().time < touch.time - kTrailSeconds) _trail.pop_front();
}

void Pointer::DispatchMovement() {
    const Vector2 position = _trail.back().position;
    if (position == _event.position) return;
    // The event is brought up to date even when nothing can be dragged, so that `PointerUp` gets
    // the right place, and a drag that resumes does not jump by what was missed.
    _event.delta = position - _event.position;
    _event.position = position;
    _event.velocity = Velocity();

    if (!_dragged || !_dragged->IsOnTop()) return;
    if (!_isDragging) {
        if (!HasPassedThreshold()) return;
        _isDragging = true;
        // The press ends when another object takes the finger over. Clearing `_pressed` keeps
        // `Release` from sending a second `PointerUp` or a click. An object that is both pressed
        // and dragged hears `PointerUp` only at the lift.
        if (_pressed != _dragged) Tell(std::exchange(_pressed, nullptr), &PressHandler::PointerUp);
        Tell(_dragged, &DragHandler::BeginDrag);
    }
    Tell(_dragged, &DragHandler::Drag);
}

bool Pointer::HasPassedThreshold() const {
    const DragHandler* handler = Handlers::On<DragHandler>(*_dragged);
    // Measures the straight distance from the press, not the path: a finger that wanders and comes
    // back has not passed.
    const float pixels = (_event.position - _event.pressPosition).Length();
    return handler &&
           pixels > handler->DragThreshold(_trail.back()) * _dragged->GetUpwards<Canvas>()->ScaleFactor();
}

void Pointer::Release(const Touch& touch) {
    // The lift may carry a new position; the drag must hear of it before it ends.
    DispatchMovement();
    const bool isLift = touch.phase == TouchPhase::Ended;
    // A finger that rested before the lift, or was cancelled, must not send anything gliding.
    // `EndDrag` then sees no movement and no speed.
    if (!isLift || touch.time - _trail.back().time > Touch::kRestSeconds) _event.delta = _event.velocity = {};

    _isDown = false;
    DoubleTapGuard::FingerUp(_event);
    Tell(_pressed, &PressHandler::PointerUp);
    // Looked up after `PointerUp`, when what shrank under the finger has its size back.
    if (isLift && !_isDragging && !HasPressedReturned() &&
        Handlers::Nearest<PressHandler>(HitTest::Top(touch.position).Get()) == _pressed) {
        Tell(_pressed, &PressHandler::PointerClick);
    }
    // Cleared only now, because the click above depends on it: a touch that has dragged never
    // clicks.
    if (std::exchange(_isDragging, false)) Tell(_dragged, &DragHandler::EndDrag);
}

/// Whether what was pressed has gone and come back under the finger. It may ask something else by now.
bool Pointer::HasPressedReturned() const {
    return _pressed && _pressed->AppearedAt() > _pressedAt;
}

Vector2 Pointer::Velocity() const {
    const double seconds = _trail.back().time - _trail.front().time;
    // A trail of one touch, or of touches with the same stamp, spans no time and counts as
    // standing still. Otherwise 40 pixels in 0.08 seconds give 500 a second.
    if (seconds <= 0) return {};
    return (_trail.back().position - _trail.front().position) / static_cast<float>(seconds);
}

}  // namespace Engine
