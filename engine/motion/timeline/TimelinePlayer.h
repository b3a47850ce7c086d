#pragma once

#include "engine/base/TypeName.h"
#include "engine/motion/Movers.h"
#include "engine/motion/timeline/Timeline.h"
#include "engine/stream/Subject.h"

namespace Engine {

class Rig;

/// Plays one `Timeline`. In each motion step its time grows by the frame step; then what lies on the way
/// happens in time order, all of it reading the new time: clips start and stop, and markers notify the
/// `MarkerReceiver`s on its object. At the end it stops, and the last picture stays.
class TimelinePlayer final : public Component {
public:
    TimelinePlayer();
    ~TimelinePlayer() override;

    /// The timeline may be null; such a player never plays.
    const std::shared_ptr<Timeline>& GetTimeline() const { return _timeline; }

    /// The playhead's position, in seconds from the timeline's beginning.
    double Time() const { return _time; }
    /// Moves the playhead at once, with the picture, playing or not. What is skipped does not happen, not
    /// even the rest of a step that is under way; a marker exactly at `time` is notified when playback goes
    /// on.
    void SetTime(double time);

    bool IsPlaying() const { return _status == Status::Playing; }
    /// True while a control clip of another player gives it its time.
    bool IsFollowing() const { return _isFollowing; }

    /// Plays on from the present time. Does nothing while the player plays already.
    void Play();
    /// Does nothing unless it plays. Markers that the present step has already passed are still notified.
    void Pause();
    /// Sets the time back to 0 and leaves the picture as it is.
    void Stop();

    Stream<> OnPlayed() const { return _onPlayed.AsStream(); }
    Stream<> OnPaused() const { return _onPaused.AsStream(); }
    Stream<> OnStopped() const { return _onStopped.AsStream(); }

    /// The object that its table has under a key, or that object's T. None when the binding is not set or the
    /// table says `~`. Throws `ContentError` when the table lacks the key or the object lacks a T.
    template <class T = Object>
    Ref<T> Resolve(const Binding& binding) const {
        const Ref<Object> object = ResolveObject(binding);
        if constexpr (std::is_same_v<T, Object>) {
            return object;
        } else {
            if (object && !object->Peek<T>())
                binding.where.Fail(object->Path() + " has no " + TypeName(typeid(T)));
            return object->Get<T>();
        }
    }

    void Describe(Fields& fields) override;

private:
    friend class Movers<TimelinePlayer>;
    friend class ControlClipBehaviour;

    enum class Status { Stopped, Playing, Paused };

    struct Run {
        const TimelineClip& clip;
        std::unique_ptr<ClipBehaviour> behaviour;
        bool isRunning = false;
        double lastTime = 0;
    };

    void Enabled() override { Movers<TimelinePlayer>::Rouse(*this); }
    void Start() override;

    Ref<Object> ResolveObject(const Binding& binding) const;
    void Build();

    bool Advance(float seconds);
    /// Plays on to `time`. False when a seek, a stop or its own destruction cut that short.
    bool PlayTo(double time);
    void Happen(const Timeline::Event& event);

    void ShowCurves();
    void PlaceClips();
    void StartClipsUnderPlayhead();
    void FrameClips();
    void StartClip(Run& run, double time);
    void StopClip(Run& run, double time);
    void StopClips();
    /// Stops early, and then answers false, when `visit` seeks, stops or destroys the player.
    bool ForEachRun(const std::function<void(Run&)>& visit);
    bool WasInterrupted(int course) const { return course != _course || HasEnded(); }

    std::shared_ptr<Timeline> _timeline;
    std::map<std::string, Ref<Object>> _bindings;
    bool _playsAtStart = false;

    std::vector<Run> _runs;
    std::vector<Rig> _rigs;
    Status _status = Status::Stopped;
    double _time = 0;
    std::size_t _nextEvent = 0;
    /// Counts seeks and stops, so that work under way can tell that it has become stale.
    int _course = 0;
    bool _isInStep = false;
    bool _isFollowing = false;
    bool _hasStarted = false;
    bool _isRoused = false;
    Subject<> _onPlayed{*this};
    Subject<> _onPaused{*this};
    Subject<> _onStopped{*this};
};

}  // namespace Engine
