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

/// Waits for seconds of game time, which stands still in the background.
Task<> WaitSeconds(double seconds, const CancelToken& token = {});
Task<> WaitRealSeconds(double seconds, const CancelToken& token = {});

/// Waits until the condition holds, and loses no frame when it holds already. What the condition throws fails
/// the wait.
Task<> WaitUntil(std::function<bool()> condition, const CancelToken& token = {});

/// Ends the waits that are due. The frame calls this.
void PollWaits();

}  // namespace Engine
