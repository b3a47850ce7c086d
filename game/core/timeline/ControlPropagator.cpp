/*
 * Passes commands on to the steered player, and converts times between this object's timeline and
 * its parent's. It also filters signals: a reference time, renewed by each play, stop or seek,
 * decides whether a signal counts as reached.
 */
#include "core/timeline/ControlPropagator.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/motion/timeline/ControlClip.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ControlPropagator> registration;
}

void ControlPropagator::Describe(Fields& fields) {
    fields.Optional("parentDirector", _parentDirector);
}

void ControlPropagator::Enabled() {
    // The clips are collected only here, so a parent timeline that is changed later is not noticed
    // until the next enabling.
    FindClips();
    _playback =
        Merge(Director()->OnPlayed(), Director()->OnStopped()).Subscribe([this] { _referenceTime = Time(); });
}

void ControlPropagator::FindClips() {
    _clips.clear();
    if (!_parentDirector || !_parentDirector->GetTimeline()) return;
    for (const Timeline::Track& track : _parentDirector->GetTimeline()->Tracks()) {
        for (const auto& clip : track.clips) {
            const auto* control = dynamic_cast<const ControlClip*>(clip.get());
            if (control && _parentDirector->Resolve(control->Source()) == GetObject()) _clips.push_back(clip);
        }
    }
}

double ControlPropagator::Offset() const {
    if (!_parentDirector) return 0;
    const double now = _parentDirector->Time();
    double lastBegun = 0;
    for (const auto& clip : _clips) {
        // Both edges belong to the clip. With a clip from 5 to 9 and the parent at 7, the offset
        // is 5.
        if (clip->Start() <= now && now <= clip->End()) return clip->Start();
        if (clip->Start() <= now) lastBegun = std::max(lastBegun, clip->Start());
    }
    // A loop or jump in the clip's last frame is reached when the parent's time already lies beyond the clip.
    return Director()->IsFollowing() ? lastBegun : 0;
}

void ControlPropagator::SetTime(double time) {
    // `time` is on this object's own timeline: 0.1 in a clip that starts at 5 sends the parent to
    // 5.1.
    Steered()->SetTime(Offset() + time);
    _referenceTime = time;
    _onSeeked.Emit(Time());
}

void ControlPropagator::OnNotify(const TimelineMarker& marker) {
    const auto* signal = dynamic_cast<const SignalEmitter*>(&marker);
    if (!signal) return;
    // A signal exactly at the reference counts: after a seek to 10, one at 10 is emitted and one
    // at 8 is not.
    const bool isReached = _referenceTime <= signal->Time();
    Debug::Log("[Control Propagator] Signal Emitter {} {}", signal->SignalName(),
               isReached ? "reached" : "is skipped");
    if (isReached) _onNotified.Emit(signal->SignalName());
}

}  // namespace Zentile
