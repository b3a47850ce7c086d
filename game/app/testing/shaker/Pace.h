#pragma once

#include "app/testing/shaker/Mischief.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Shaker {

/// Runs as few frames as will do. The clock stands still while another thread is awaited, so a slow machine
/// makes nothing time out; only a stalled command is left waiting.
class Pace {
public:
    Pace(Testing::SceneRig& rig, Mischief& mischief) : _rig(rig), _mischief(mischief) {}

    /// Runs one frame that many seconds later. Songs and time-outs move by all of them, but animations by
    /// `Time::kLongestStep` at most.
    void Frame(double seconds);
    /// Lets that many seconds pass, in frames of the longest step that animations follow.
    void Wait(double seconds);
    /// Runs frames until the hand's gestures have been handled.
    void Follow(const Engine::Hand& hand);
    /// Runs frames until no command is under way, but for one that is stalled.
    void AwaitReplies();

    /// Runs frames in which the clock stands still, while a condition holds that another thread will end.
    void StandStillWhile(const std::function<bool()>& isAwaited);

    /// Runs one frame of a game that may stand still in the background, where it takes no thread's results.
    void FrameAway(double seconds);

private:
    bool IsOtherThreadAwaited() const;
    bool IsTransferAwaited() const;

    Testing::SceneRig& _rig;
    Mischief& _mischief;
};

}  // namespace Zentile::Shaker
