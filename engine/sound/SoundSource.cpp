/*
 * Turns a component's clip and settings into calls to the `SoundMixer`. The component's own
 * address is the player, so each source has one sound at a time and a new `Play` replaces the
 * last.
 */
#include "engine/sound/SoundSource.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

const Registration<SoundSource> registration(PerObject::Several);

SoundMixer& Mixer() {
    return Services::Get<SoundMixer>();
}

}  // namespace

void SoundSource::Play() {
    // The mixer gets its own share of the samples, and a copy of the manner as it is now.
    if (_clip && IsRunning()) Mixer().Play(this, _clip->Sound(), _manner);
}

void SoundSource::Stop() {
    Mixer().Stop(this);
}

bool SoundSource::IsPlaying() const {
    return Mixer().IsPlaying(this);
}

void SoundSource::SetClip(std::shared_ptr<SoundClip> clip) {
    // Setting the same clip again lets it play on.
    if (clip != _clip) Stop();
    _clip = std::move(clip);
}

void SoundSource::SetVolume(float volume) {
    // Written so that NaN, which is not greater than 0, becomes 0 as well.
    _manner.volume = volume > 0 ? std::min(volume, 1.0f) : 0;
    // Reaches a sound that is already playing; otherwise the mixer ignores it, and `Play` passes
    // the volume on later.
    Mixer().SetVolume(this, _manner.volume);
}

void SoundSource::Describe(Fields& fields) {
    fields.Optional("clip", _clip);
    fields.Optional("volume", _manner.volume);
    fields.Optional("loop", _manner.loop);
    fields.Optional("bus", _manner.bus);
}

}  // namespace Engine
