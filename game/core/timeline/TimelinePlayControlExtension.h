#pragma once

#include "core/timeline/ControlPropagator.h"

namespace Zentile {

enum class TargetTimelineTrack {
    All,          ///< the timeline's own markers, then those of its tracks
    MarkerTrack,  ///< only the timeline's own markers
};

/// Signals by name. Players and propagators may be missing, and then have no signals.
namespace TimelinePlayControlExtension {

/// The first signal of that name anywhere on the timeline; null when there is none.
const Engine::SignalEmitter* GetSignal(const Engine::Ref<Engine::TimelinePlayer>& director,
                                       std::string_view signalName);
/// The first signal of that name among the timeline's own markers; null when there is none.
const Engine::SignalEmitter* GetSignalMarker(const Engine::Ref<Engine::TimelinePlayer>& director,
                                             std::string_view signalName);

/// Moves the playhead to a signal. False when there is none of that name.
bool Seek(const Engine::Ref<ControlPropagator>& propagator, std::string_view signalName,
          TargetTimelineTrack target = TargetTimelineTrack::All);

/// Ends when the signal is next reached; at once when the timeline is not playing.
Engine::Task<> WaitUntil(const Engine::Ref<ControlPropagator>& propagator, std::string signalName,
                         const Engine::CancelToken& token = {});

}  // namespace TimelinePlayControlExtension

}  // namespace Zentile
