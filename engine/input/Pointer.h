#pragma once

#include <deque>

#include "engine/input/PointerHandlers.h"
#include "engine/object/Object.h"

namespace Engine {

/// One finger on its way through the interface: turns its events into presses, clicks and drags.
///
/// It goes down or up at most once a frame and keeps the rest for the next, so that whatever a press sets off
/// has seen the end of a frame before the click arrives.
class Pointer {
public:
    void Queue(const Touch& touch) { _queued.push_back(touch); }
    /// Hands out as much as this frame allows. It may be called several times in a frame.
    void Dispatch();
    bool HasQueued() const { return !_queued.empty(); }
    /// True when it can be forgotten: it is up, and free to go down again.
    bool IsIdle() const;

private:
    void Press(const Touch& touch);
    void Follow(const Touch& touch);
    void DispatchMovement();
    bool HasPassedThreshold() const;
    void Release(const Touch& touch);
    bool HasPressedReturned() const;
    Vector2 Velocity() const;

    template <class Handler>
    void Tell(const Ref<Object>& object, void (Handler::*callback)(const PointerEvent&)) const;

    std::deque<Touch> _queued;
    std::int64_t _lastChangeFrame = -1;
    bool _isDown = false;
    /// The game time of the frame in which it came down.
    double _pressedAt = 0;
    bool _isDragging = false;
    PointerEvent _event;
    /// The last moments of movement, oldest first; never empty while it is down.
    std::deque<Touch> _trail;
    Ref<Object> _pressed;
    Ref<Object> _dragged;
};

}  // namespace Engine
