/*
 * Keeps a slider and its number in step with one stored volume level, background or sound effect.
 * Moving the slider only stores the level; the display is then updated by a watch on the stored
 * value. Data thus runs in a circle, which ends where storing ignores a level that is already set.
 */
#include "scenes/lobby/VolumeSlider.h"

#include "core/sound/SoundVolumeProperty.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<VolumeSlider> registration;

}  // namespace

std::span<const EnumName<VolumeSlider::Kind>> NamesOf(VolumeSlider::Kind) {
    using enum VolumeSlider::Kind;
    static constexpr EnumName<VolumeSlider::Kind> kNames[] = {{Background, "Background"},
                                                              {SoundEffect, "SoundEffect"}};
    return kNames;
}

void VolumeSlider::Describe(Fields& fields) {
    fields.Optional("kind", _kind);
    fields.Required("slider", _slider);
    fields.Optional("level", _level);
    fields.Beside("sounds", _sounds);
}

void VolumeSlider::Start() {
    _slider->SetRange(SoundVolumeProperty::MinimumVolumeLevel(), SoundVolumeProperty::MaximumVolumeLevel());
    // The cast drops the fraction, so a slider at 3.9 stores 3.
    _slider->Changes().Subscribe(*this, [this](float level) { Store(static_cast<int>(level)); });
    // Watched, because a scene that lies over this one may change it too.
    Watch([this] { return StoredLevel(); }).Subscribe(*this, [this](int level) {
        _slider->SetValue(level);
        _level->SetText(std::to_string(level));
    });
}

int VolumeSlider::StoredLevel() const {
    return _kind == Kind::Background ? SoundVolumeProperty::BackgroundVolumeLevel()
                                     : SoundVolumeProperty::SoundEffectVolumeLevel();
}

void VolumeSlider::Store(int level) {
    // Stops the echo when the watch moves the slider to the stored level, which would otherwise
    // save again and play the sound.
    if (level == StoredLevel()) return;
    if (_kind == Kind::Background) return SoundVolumeProperty::Reset(level);
    // The background level comes first in the call, so it is left empty to pass only the effect
    // level.
    SoundVolumeProperty::Reset(std::nullopt, level);
    _sounds->PlayBy("Select");
}

}  // namespace Zentile
