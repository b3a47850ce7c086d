#pragma once

#include "engine/stream/Stream.h"

namespace Engine {

/// The places in the frame at which code outside components can run, in the frame's order.
enum class FramePoint {
    AfterTime,    ///< the frame step has been taken
    AfterInput,   ///< pointer and control events have been handed out
    EveryFrame,   ///< updates and waits have run
    AfterUpdate,  ///< the end of the update step
    LastOfFrame,  ///< motion is done; end-of-frame callbacks and the picture follow
    BeforeDraw,   ///< layouts have settled; this frame's picture is next
};

/// One value in each frame, at that point.
Stream<> At(FramePoint point);

inline Stream<> EveryFrame() {
    return At(FramePoint::EveryFrame);
}

/// Runs what has subscribed to that point. The frame calls this.
void Reach(FramePoint point);

}  // namespace Engine
