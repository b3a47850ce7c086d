#pragma once

#include "core/timeline/ControlPropagator.h"

namespace Zentile {

/// Sends the playhead to the signal named `targetMarkerName`, given a `PlayableControlDispatcher` beside the
/// player.
class JumpMarker final : public Engine::TimelineMarker {
public:
    const std::string& TargetMarkerName() const { return _targetMarkerName; }

    void Describe(Engine::Fields& fields) override;

private:
    std::string _targetMarkerName;
};

/// Follows the `JumpMarker`s of the timeline beside it, while it is enabled. Those that lie before the last
/// play, stop or seek are ignored.
class PlayableControlDispatcher final : public Engine::Component, public Engine::MarkerReceiver {
public:
    void OnNotify(const Engine::TimelineMarker& marker) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<ControlPropagator>(); }
    void Enabled() override;
    void Disabled() override { _playback.End(); }

    Engine::Ref<ControlPropagator> _propagator;
    double _referenceTime = 0;
    Engine::Subscription _playback;
};

}  // namespace Zentile
