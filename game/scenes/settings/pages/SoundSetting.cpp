/*
 * Connects three volume sliders to the shared handling of levels, so each move refreshes the save
 * button and reaches that level's stream. The effects slider also plays a sample when a drag of it
 * ends.
 */
#include "scenes/settings/pages/SoundSetting.h"

#include "core/sound/SoundVolumeProperty.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SoundSetting> registration;

}  // namespace

void SoundSetting::Describe(Fields& fields) {
    EditingPage::Describe(fields);
    fields.Optional("backgroundVolume", _background.slider);
    fields.Optional("soundEffectVolume", _soundEffect.slider);
    fields.Optional("musicPlayerVolume", _musicPlayer.slider);
    fields.Beside("sample", _sample);
}

bool SoundSetting::IsChanged() const {
    return _background.IsChanged() || _soundEffect.IsChanged() || _musicPlayer.IsChanged();
}

void SoundSetting::Start() {
    EditingPage::Start();
    for (Level* level : {&_background, &_soundEffect, &_musicPlayer}) Follow(*level);
    _soundEffect.slider->OnEndDrag().Subscribe(*this, [this] { _sample->PlayBy("Select"); });
}

void SoundSetting::ResetToFactory() {
    for (const Level* level : {&_background, &_soundEffect, &_musicPlayer})
        level->SetCurrent(SoundVolumeProperty::DefaultVolumeLevel());
}

}  // namespace Zentile
