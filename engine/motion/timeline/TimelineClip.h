#pragma once

#include <memory>

#include "engine/content/Asset.h"

namespace Engine {

class TimelinePlayer;

/// Where the playhead was and is, in seconds from a clip's start. `current` lies outside the clip when the
/// playhead has left it.
struct ClipTime {
    double previous = 0;
    double current = 0;
    double duration = 0;

    double Progress() const { return current / duration; }
    /// False for a clip that was stopped or paused midway.
    bool HasRunToEnd() const { return previous <= duration && duration <= current; }
};

/// What a clip does for one player. It runs while that player plays with its playhead inside the clip. Any of
/// these calls may pause, stop or seek the player.
class ClipBehaviour {
public:
    virtual ~ClipBehaviour() = default;

    virtual void Started(const ClipTime&) {}
    /// Called in each frame while the clip runs, after the markers, and at each seek.
    virtual void Frame(const ClipTime&) {}
    /// Called when the playhead has left the clip, or the player has paused or stopped.
    virtual void Stopped(const ClipTime&) {}

    /// Called when playback, as opposed to a seek, went over that edge. They follow `Started` and `Stopped`.
    virtual void PassedStart() {}
    virtual void PassedEnd() {}

    /// Called when the playhead was put somewhere, playing or not. This and `Reached` are for a clip that
    /// leads another timeline, and their time is held within the clip.
    virtual void Placed(double /*time*/) {}
    /// Called when playback has got this far, and something else is about to happen there.
    virtual void Reached(double /*time*/) {}
};

/// A stretch of a timeline. A kind of clip is a class derived from this one, with a `Registration`; it is
/// shared by all players of the timeline, so it names objects by `Binding`.
class TimelineClip : public Asset {
public:
    /// The clip's edges, in seconds from the timeline's beginning.
    double Start() const { return _start; }
    double End() const { return _end; }

    /// Called once for each player, while its file is loaded: the objects exist, but have not woken.
    virtual std::unique_ptr<ClipBehaviour> CreateBehaviour(TimelinePlayer& player) const = 0;

private:
    friend class Timeline;

    double _start = 0;
    double _end = 0;
};

}  // namespace Engine
