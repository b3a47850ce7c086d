/*
 * Shares a fixed set of sound sources among all effects. A request takes the first source that is
 * not playing, and Update lets go of clips that have ended, so the clip held by a source also
 * serves as the record of what is playing.
 */
#include "audio/effects/SoundEffectScheduler.h"

#include <algorithm>

#include "audio/effects/SoundEffectTrack.h"
#include "engine/content/Registration.h"
#include "engine/sound/SoundSource.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<SoundEffectScheduler> registration;

}  // namespace

void SoundEffectScheduler::RequestPlay(const SoundEffectClip& clip, SoundEffectPlayType type) {
    if (!IsAlive()) return;
    const auto& sources = Instance()->_sourceList;
    const auto slot = std::ranges::find_if(sources, [](const auto& source) { return !source->IsPlaying(); });
    if (slot == sources.end()) return Debug::Log("[Sound Scheduler] There is no sound slot");

    // A source still holds its clip after the sound has ended, until the next Update clears it. An
    // exclusive request between the two is therefore refused.
    const bool isHeld =
        std::ranges::any_of(sources, [&](const auto& it) { return it->Clip() == clip.Source; });
    if (type == SoundEffectPlayType::Mix || (type == SoundEffectPlayType::Exclusive && !isHeld)) {
        (*slot)->SetClip(clip.Source);
        (*slot)->SetVolume(clip.Volume);
        (*slot)->Play();
    }
}

void SoundEffectScheduler::RequestStop(const SoundEffectClip& clip) {
    if (!IsAlive()) return;
    for (const auto& source : Instance()->_sourceList) {
        if (source->Clip() == clip.Source) source->SetClip(nullptr);
    }
}

// The sources are gathered once. One that is added to the object later is not used, and before
// this the list is empty, so a play request finds no slot.
void SoundEffectScheduler::Start() {
    _sourceList = GetObject().GetAll<SoundSource>();
}

void SoundEffectScheduler::Update() {
    for (const auto& source : _sourceList) {
        if (!source->IsPlaying()) source->SetClip(nullptr);
    }
}

}  // namespace Zentile
