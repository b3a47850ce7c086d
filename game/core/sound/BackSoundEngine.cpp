/*
 * Plays the menu music through one sound source on a resident instance made from a resource
 * template. `Play` finds the clip by its label among the described channels and touches the source
 * only if the piece changes or has stopped. `OnRuntimeLoad` has to run before the first `Play`,
 * which uses the instance unchecked.
 */
#include "core/sound/BackSoundEngine.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/content/Template.h"
#include "engine/sound/SoundSource.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<BackSoundEngine> registration;

}  // namespace

std::span<const EnumName<BackgroundSound>> NamesOf(BackgroundSound) {
    using enum BackgroundSound;
    static constexpr EnumName<BackgroundSound> kNames[] = {
        {None, "None"}, {MainTheme, "MainTheme"}, {Title, "Title"}, {Standby, "Standby"}};
    return kNames;
}

void BackSoundEngine::OnRuntimeLoad() {
    Template::InstantiateResource("System/BackSoundEngine");
}

bool BackSoundEngine::Play(BackgroundSound sound) {
    BackSoundEngine& self = *Instance();
    const auto channel = std::ranges::find(self._sounds, sound, &SoundChannel::label);
    if (channel == self._sounds.end()) return false;

    // This comes after the lookup, so an unknown label leaves `_played` alone. `Stop` does not
    // reset `_played`, which is why the next line also asks the source.
    const bool isAnother = std::exchange(self._played, sound) != sound;
    if (isAnother) self._source->SetClip(channel->clip);
    if (isAnother || !self._source->IsPlaying()) self._source->Play();
    return true;
}

void BackSoundEngine::Stop() {
    if (IsAlive()) Instance()->_source->Stop();
}

void BackSoundEngine::Describe(Fields& fields) {
    fields.Beside("source", _source);
    fields.Required("sounds", _sounds);
}

void BackSoundEngine::SoundChannel::Describe(Fields& fields) {
    fields.Required("label", label);
    fields.Required("clip", clip);
}

}  // namespace Zentile
