#pragma once

#include "engine/motion/timeline/TimelinePlayer.h"

namespace Zentile {

/// The handle by which scenes and timelines steer the player beside it. When that player is nested in the one
/// named as `parentDirector`, playing, pausing, stopping and seeking reach the parent instead.
class ControlPropagator final : public Engine::Component, public Engine::MarkerReceiver {
public:
    /// The player on its own object.
    Engine::Ref<Engine::TimelinePlayer> Director() const { return GetObject().Get<Engine::TimelinePlayer>(); }

    void Play() { Steered()->Play(); }
    void Pause() { Steered()->Pause(); }
    void Stop() { Steered()->Stop(); }

    /// The playhead's place on this object's own timeline, in seconds.
    double Time() const { return Director()->Time(); }
    void SetTime(double time);
    /// The time in seconds at which the control clip that is playing this timeline starts in the parent's; 0
    /// when there is no such clip.
    double Offset() const;

    /// Emits after each `SetTime`, with what `Time` then reads.
    Engine::Stream<double> OnSeeked() const { return _onSeeked.AsStream(); }
    /// The names of the signals that are reached, but for those before the last play, stop or seek.
    Engine::Stream<std::string> OnNotified() const { return _onNotified.AsStream(); }

    void OnNotify(const Engine::TimelineMarker& marker) override;
    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::TimelinePlayer>(); }
    void Enabled() override;
    void Disabled() override { _playback.End(); }

    Engine::Ref<Engine::TimelinePlayer> Steered() const {
        return _parentDirector ? _parentDirector : Director();
    }
    void FindClips();

    Engine::Ref<Engine::TimelinePlayer> _parentDirector;
    /// The parent's control clips that play this object.
    std::vector<std::shared_ptr<const Engine::TimelineClip>> _clips;
    double _referenceTime = 0;
    Engine::Subscription _playback;
    Engine::Subject<double> _onSeeked{*this};
    Engine::Subject<std::string> _onNotified{*this};
};

}  // namespace Zentile
