#pragma once

#include <functional>

#include "engine/task/Cancellation.h"
#include "engine/task/Task.h"

/// Waits on the frame loop. They are looked at once a frame, after the updates, in the order in which they
/// began.
namespace Engine {

Task<> WaitFrames(int count, const CancelToken& token = {});

inline Task<> NextFrame(const CancelToken& token = {}) {
    return WaitFrames(1, token);
}

/// Game time, which stands still in the background.
Task<> WaitSeconds(double seconds, const CancelToken& token = {});
Task<> WaitRealSeconds(double seconds, const CancelToken& token = {});

/// Loses no frame when the condition holds already. What the condition throws fails the wait.
Task<> WaitUntil(std::function<bool()> condition, const CancelToken& token = {});

/// Called by the frame.
void PollWaits();

}  // namespace Engine
