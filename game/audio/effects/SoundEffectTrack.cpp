/*
 * Holds the list of labelled clips and finds them by label or index. Both lookups return a pointer
 * into the track's own list, so it must not outlive the track or a change of the list.
 */
#include "audio/effects/SoundEffectTrack.h"

#include <algorithm>

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<SoundEffectTrack> registration;

}  // namespace

void SoundEffectClip::Describe(Fields& fields) {
    fields.Optional("label", Label);
    fields.Required("source", Source);
    fields.Optional("volume", Volume);
    // The range test is negated as a whole so that NaN, for which both comparisons are false,
    // fails as well.
    if (!(Volume >= 0 && Volume <= 1)) fields.Fail("volume", "must lie between 0 and 1");
}

const SoundEffectClip* SoundEffectTrack::Get(std::string_view label) const {
    // Labels need not be unique; a later clip with the same label can be reached only by index.
    const auto found = std::ranges::find(_soundEffects, label, &SoundEffectClip::Label);
    return found == _soundEffects.end() ? nullptr : &*found;
}

const SoundEffectClip* SoundEffectTrack::Get(int index) const {
    return index >= 0 && index < std::ssize(_soundEffects) ? &_soundEffects[index] : nullptr;
}

void SoundEffectTrack::Describe(Fields& fields) {
    fields.Optional("soundEffects", _soundEffects);
}

}  // namespace Zentile
