/*
 * Carries out jump markers by seeking to the signal they name. It keeps a reference time of its
 * own, renewed on each play, stop and seek, and ignores markers that lie before it.
 */
#include "core/timeline/PlayableControlDispatcher.h"

#include "core/timeline/TimelinePlayControlExtension.h"
#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<JumpMarker> markerRegistration;
const Registration<PlayableControlDispatcher> registration;
}  // namespace

void JumpMarker::Describe(Fields& fields) {
    fields.Required("targetMarkerName", _targetMarkerName);
}

void PlayableControlDispatcher::Enabled() {
    _propagator = GetObject().Get<ControlPropagator>();
    const Ref<TimelinePlayer> director = _propagator->Director();
    // The seek stream covers the dispatcher's own jumps too: after a jump from 0.5 to 3 the
    // reference is 3, so markers between them are dropped.
    _playback = Merge(director->OnPlayed(), director->OnStopped(), _propagator->OnSeeked().WithoutValues())
                    .Subscribe([this] { _referenceTime = _propagator->Time(); });
}

void PlayableControlDispatcher::OnNotify(const TimelineMarker& marker) {
    const auto* jump = dynamic_cast<const JumpMarker*>(&marker);
    if (!jump) return;
    // A marker may arrive while this component is disabled, hence the first check. A marker
    // exactly at the reference is still followed.
    if (!IsRunning() || _referenceTime > jump->Time()) {
        Debug::Log("[Playable Control Dispatcher] invalid marker status (ref: {0} / position: {1})",
                   _referenceTime, jump->Time());
    } else if (TimelinePlayControlExtension::Seek(_propagator, jump->TargetMarkerName())) {
        Debug::Log("[Playable Control Dispatcher] Move to {}", jump->TargetMarkerName());
    } else {
        Debug::Log("[Playable Control Dispatcher] Not found {}", jump->TargetMarkerName());
    }
}

}  // namespace Zentile
