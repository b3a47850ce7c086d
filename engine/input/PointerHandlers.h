#pragma once

#include "engine/input/Touches.h"

/// What a component implements to hear of fingers and the mouse. Each kind of event goes to the nearest
/// object, from the one under the pointer upwards, that has a running handler of that kind, and there to all
/// of them.
namespace Engine {

/// Lengths are in screen pixels.
struct PointerEvent {
    ContactId contact = 0;
    Vector2 position;
    Vector2 pressPosition;
    /// The movement since the drag event before. At the end of a drag it is the last movement, or zero when
    /// the finger had come to rest.
    Vector2 delta;
    /// The pointer's velocity in screen pixels per second, averaged over the last moments of the drag. It is
    /// taken from the events' stamps, so it is alike at any frame rate.
    Vector2 velocity;
};

class PressHandler {
public:
    virtual ~PressHandler() = default;

    virtual void PointerDown(const PointerEvent&) {}
    /// Follows every `PointerDown`: at the lift, on cancellation, or when another object takes the drag.
    virtual void PointerUp(const PointerEvent&) {}
    /// Called after `PointerUp`, when the pointer was lifted over this object and had not become a drag.
    virtual void PointerClick(const PointerEvent&) {}
};

/// What a component implements to hear of drags. Another handler that passes its drag on may call these too.
class DragHandler {
public:
    virtual ~DragHandler() = default;

    /// Called at the press, which may become a drag.
    virtual void MayDrag(const PointerEvent&) {}
    virtual void BeginDrag(const PointerEvent&) {}
    /// Called directly after `BeginDrag`, then in each frame in which the pointer has moved.
    virtual void Drag(const PointerEvent&) {}
    virtual void EndDrag(const PointerEvent&) {}

    /// Whether what it moves goes by too fast for a finger to be aimed at anything on it. A press then only
    /// stops it.
    virtual bool IsRushing() const { return false; }
    /// How far a press must move to become a drag, in canvas units. A fingertip rolls by a millimetre or two
    /// while it taps; a mouse does not.
    virtual float DragThreshold(const Touch& touch) const { return touch.IsMouse() ? 10 : 24; }
};

class WheelHandler {
public:
    virtual ~WheelHandler() = default;

    virtual void Wheel(const WheelEvent&) = 0;
};

}  // namespace Engine
