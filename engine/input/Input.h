#pragma once

#include <map>
#include <span>

#include "engine/input/Pointer.h"

namespace Engine {

/// The frame's input step: it records the touches and hands pointer and key events to the interface.
class Input {
public:
    /// Called once a frame, with what the platform has reported since the frame before. A `FocusLost` among
    /// the events cancels the fingers that are down, whose lift will go to somebody else.
    static void RunStep(std::span<const PlatformEvent> events);
    /// True while a press or lift waits for a later frame.
    static bool HasQueuedEvents();

private:
    void Take(const PlatformEvent& event);
    void TakeFinger(const FingerEvent& event, double time);
    void Record(const FingerEvent& event, double time);
    void DispatchPointers();

    /// The pointers, by the platform's finger numbers.
    std::map<std::int64_t, Pointer> _pointers;
};

}  // namespace Engine
