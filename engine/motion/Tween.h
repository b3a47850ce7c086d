#pragma once

#include <functional>
#include <memory>

#include "engine/motion/Ease.h"
#include "engine/task/Cancellation.h"
#include "engine/task/Task.h"

namespace Engine {

class Cube;
class Group;
class Rect;
class Rotation;

/// A motion made in code. It plays from the next motion step on, whether or not the handle is kept and its
/// object is active, and is killed at its end. Copies share it; a killed or default-made one ignores every
/// call.
///
/// It ends silently with its owner, which for the ready-made ones is what they move: its waiters are dropped.
class Tween {
public:
    Tween() = default;

    /// Calls `step` in each frame with the eased part of the way, last with 1, even when `seconds` is 0.
    static Tween Value(Lifetime& owner, float seconds, std::function<void(float)> step,
                       Ease ease = Ease::Linear);

    /// These start from the value that they find at their first step.
    static Tween MoveX(Rect& rect, float anchoredX, float seconds, Ease ease = Ease::Linear);
    static Tween Fade(Group& group, float alpha, float seconds, Ease ease = Ease::Linear);
    /// Turns the cube to `rotation` by the shortest way.
    static Tween Turn(Cube& cube, const Rotation& rotation, float seconds, Ease ease = Ease::Linear);

    /// An empty tween to append to. It is paused.
    static Tween Sequence(Lifetime& owner);
    /// Takes over the motion of `next`, which is killed; its callbacks and its looping are not taken over.
    const Tween& Append(const Tween& next) const;
    const Tween& AppendWait(float seconds) const;

    /// Makes the tween start again at its end, for ever.
    const Tween& Loop() const;
    /// Keeps the tween from being killed at its end, so that it can be restarted.
    const Tween& KeepAtEnd() const;

    /// The callback runs at the first step after the tween was made or rewound.
    const Tween& OnStart(std::function<void()> callback) const;
    /// The callback runs after the tween's last step.
    const Tween& OnComplete(std::function<void()> callback) const;
    const Tween& OnKill(std::function<void()> callback) const;

    bool IsPlaying() const;
    void Play() const;
    void Pause() const;
    /// Puts everything back as at its beginning, and pauses.
    void Rewind() const;
    void Restart() const;
    /// Ends the tween for good, and leaves what it moved as it stands.
    void Kill() const;

    /// The task ends when the tween completes or is killed, and at once unless it plays. Cancelling completes
    /// it, kills it, and then fails the wait with `Cancelled`.
    Task<> Finished(CancelToken token = {}) const;

    /// Advances every playing tween. The frame calls this.
    static void AdvanceAll(float seconds);

private:
    class State;

    explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}

    /// The shared state; null when there is none or the tween is killed.
    std::shared_ptr<State> Alive() const;

    std::shared_ptr<State> _state;
};

}  // namespace Engine
