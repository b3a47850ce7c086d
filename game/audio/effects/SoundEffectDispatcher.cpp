/*
 * Plays sound effects from a timeline: a marker carries the label and the manner, and the
 * dispatcher passes both to the controller on its own object.
 */
#include "audio/effects/SoundEffectDispatcher.h"

#include "audio/effects/SoundEffectController.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SoundEffectMarker> markerRegistration;
const Registration<SoundEffectDispatcher> registration;
}  // namespace

void SoundEffectMarker::Describe(Fields& fields) {
    fields.Required("soundEffect", _soundEffect);
    fields.Optional("isExclusive", _isExclusive);
}

// A controller that is already there is kept, together with its track. OnNotify relies on this
// step and uses the controller without a null check.
void SoundEffectDispatcher::AddNeeded(Object& object) {
    object.GetOrAdd<SoundEffectController>();
}

void SoundEffectDispatcher::OnNotify(const TimelineMarker& marker) {
    const auto* effect = dynamic_cast<const SoundEffectMarker*>(&marker);
    // Markers of other types on the same timeline are left alone.
    if (!effect) return;
    const Ref<SoundEffectController> controller = GetObject().Get<SoundEffectController>();
    if (effect->IsExclusive()) {
        controller->ExclusivePlayBy(effect->SoundEffect());
    } else {
        controller->PlayBy(effect->SoundEffect());
    }
}

}  // namespace Zentile
