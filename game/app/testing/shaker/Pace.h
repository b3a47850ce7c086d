#pragma once

#include "app/testing/shaker/Mischief.h"
#include "engine/time/Time.h"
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
    /// Runs frames until the hand's gestures have been handled. Where it matters how quick they are, the
    /// frames are short.
    void Follow(const Engine::Hand& hand, double frameSeconds = Engine::Time::kLongestStep);
    /// Runs frames until no command is under way, but for one that is stalled.
    void AwaitReplies();
    /// Whether no command gets through now.
    bool IsLineDead() const { return _mischief.IsLineDead(); }
    /// Runs frames until commands get through.
    void AwaitLine();

    /// Runs frames in which the clock stands still, while a condition holds that another thread will end.
    void StandStillWhile(const std::function<bool()>& isAwaited);

    /// Has the date stand still from now on, or go on: all that happens meanwhile falls into one second.
    void SetDateStandsStill(bool standsStill);

    /// Runs one frame of a game that may stand still in the background, where it takes no thread's results.
    void FrameAway(double seconds);

private:
    bool IsOtherThreadAwaited() const;
    bool IsTransferAwaited() const;

    Testing::SceneRig& _rig;
    Mischief& _mischief;
    /// The date that stands still; none while it goes on.
    std::optional<Engine::DateTime> _date;
};

}  // namespace Zentile::Shaker
