/*
 * Finds signals by name and seeks to them or waits for them. Searches use the propagator's own
 * timeline, so the times found are local, and `SetTime` adds the offset of a nested one.
 */
#include "core/timeline/TimelinePlayControlExtension.h"

namespace Zentile::TimelinePlayControlExtension {

using namespace Engine;

namespace {

const SignalEmitter* FindIn(const Timeline::Markers& markers, std::string_view name) {
    // An empty name never matches, not even a signal whose own name is empty.
    if (name.empty()) return nullptr;
    for (const auto& marker : markers) {
        const auto* signal = dynamic_cast<const SignalEmitter*>(marker.get());
        if (signal && signal->SignalName() == name) return signal;
    }
    return nullptr;
}

}  // namespace

const SignalEmitter* GetSignal(const Ref<TimelinePlayer>& director, std::string_view signalName) {
    if (!director->GetTimeline()) return nullptr;
    // The timeline's own markers come before those of the tracks, and the tracks keep their order:
    // a signal at 2 on the first track wins over one at 0.5 on the second.
    if (const SignalEmitter* own = GetSignalMarker(director, signalName)) return own;
    for (const Timeline::Track& track : director->GetTimeline()->Tracks()) {
        if (const SignalEmitter* signal = FindIn(track.markers, signalName)) return signal;
    }
    return nullptr;
}

const SignalEmitter* GetSignalMarker(const Ref<TimelinePlayer>& director, std::string_view signalName) {
    return director->GetTimeline() ? FindIn(director->GetTimeline()->OwnMarkers(), signalName) : nullptr;
}

bool Seek(const Ref<ControlPropagator>& propagator, std::string_view signalName, TargetTimelineTrack target) {
    const auto find = target == TargetTimelineTrack::All ? GetSignal : GetSignalMarker;
    const SignalEmitter* signal = find(propagator->Director(), signalName);
    if (signal) propagator->SetTime(signal->Time());
    return signal != nullptr;
}

Task<> WaitUntil(const Ref<ControlPropagator>& propagator, std::string signalName, const CancelToken& token) {
    // A default task is already finished, so the caller does not wait for a signal that no
    // playback would bring.
    if (!propagator->Director()->IsPlaying()) return {};
    // Waits on the filtered stream, so a signal that a seek has passed over does not end the wait.
    return propagator->OnNotified()
        .Filter([signalName = std::move(signalName)](const std::string& name) { return name == signalName; })
        .First(token);
}

}  // namespace Zentile::TimelinePlayControlExtension
