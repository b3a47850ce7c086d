/*
 * Turns a label into a clip of the component's track and passes it to the scheduler, which owns
 * the sound sources. The two ways of playing differ only in the type they hand to Play, and
 * Receive leads calls by name to the same public methods. No playing state is kept here, so a stop
 * reaches copies started by other controllers too.
 */
#include "audio/effects/SoundEffectController.h"

#include "audio/effects/SoundEffectScheduler.h"
#include "audio/effects/SoundEffectTrack.h"
#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<SoundEffectController> registration;

}  // namespace

void SoundEffectController::PlayBy(std::string_view label) const {
    Play(label, SoundEffectPlayType::Mix);
}

void SoundEffectController::ExclusivePlayBy(std::string_view label) const {
    Play(label, SoundEffectPlayType::Exclusive);
}

void SoundEffectController::Stop(std::string_view label) const {
    // A missing track is a valid setting and is not logged, unlike a label that the track does not
    // know.
    if (!_effectTrack) return;
    const SoundEffectClip* clip = _effectTrack->Get(label);
    if (clip) {
        SoundEffectScheduler::RequestStop(*clip);
    } else {
        Log::Error("There is no sound effect '{}' to stop", label);
    }
}

void SoundEffectController::Describe(Fields& fields) {
    fields.Optional("effectTrack", _effectTrack);
    fields.Optional("isSilent", _isSilent);
}

// The result tells only whether the method name is known; a known name with an unknown label still
// gives true.
bool SoundEffectController::Receive(std::string_view method, std::string_view argument) {
    if (method == "PlayBy") {
        PlayBy(argument);
    } else if (method == "ExclusivePlayBy") {
        ExclusivePlayBy(argument);
    } else if (method == "Stop") {
        Stop(argument);
    } else {
        return false;
    }
    return true;
}

void SoundEffectController::Play(std::string_view label, SoundEffectPlayType type) const {
    if (!_effectTrack) return;
    const char* manner = type == SoundEffectPlayType::Mix ? "Mix" : "Exclusive";
    const SoundEffectClip* clip = _effectTrack->Get(label);
    // The label is checked before silent mode, so a wrong label is reported even by a controller
    // that makes no sound.
    if (!clip) {
        Log::Error("There is no sound effect '{}' for '{}' to play", label, GetObject().Path());
    } else if (_isSilent) {
        Debug::Log("[SoundEffectController] {} sound effect is silent mode ({})", GetObject().Name(), manner);
    } else {
        SoundEffectScheduler::RequestPlay(*clip, type);
    }
}

}  // namespace Zentile
