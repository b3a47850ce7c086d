/*
 * Holds three independent volume levels, each with its saved value, its slider and its stream of
 * changes. A default setter writes the saved value and moves the slider; a current setter moves
 * the slider alone and so can leave the page changed. Any one level that differs from its saved
 * value is enough to light the save button.
 */
#pragma once

#include "audio/effects/SoundEffectController.h"
#include "scenes/settings/pages/EditingPage.h"

namespace Zentile {

/// The page of the three volume levels.
class SoundSetting final : public EditingPage {
public:
    // This page's save button has another name in the scene than the `decideButton` that
    // SettingPage assumes.
    SoundSetting() : EditingPage("saveButton") {}

    int DefaultBackgroundVolumeLevel() const { return _background.saved; }
    int DefaultSoundEffectVolumeLevel() const { return _soundEffect.saved; }
    int DefaultMusicPlayerVolumeLevel() const { return _musicPlayer.saved; }
    // Doubt is kept for the page as a whole, so setting one default also ends it for the other two
    // levels.
    void SetDefaultBackgroundVolumeLevel(int level) { SetSaved(_background, level); }
    void SetDefaultSoundEffectVolumeLevel(int level) { SetSaved(_soundEffect, level); }
    void SetDefaultMusicPlayerVolumeLevel(int level) { SetSaved(_musicPlayer, level); }

    int CurrentBackgroundVolumeLevel() const { return _background.Current(); }
    int CurrentSoundEffectVolumeLevel() const { return _soundEffect.Current(); }
    int CurrentMusicPlayerVolumeLevel() const { return _musicPlayer.Current(); }
    void SetCurrentBackgroundVolumeLevel(int level) { _background.SetCurrent(level); }
    void SetCurrentSoundEffectVolumeLevel(int level) { _soundEffect.SetCurrent(level); }
    void SetCurrentMusicPlayerVolumeLevel(int level) { _musicPlayer.SetCurrent(level); }

    Engine::Stream<int> OnChangeBackgroundVolume() const { return _background.onChange.AsStream(); }
    Engine::Stream<int> OnChangeSoundEffectVolume() const { return _soundEffect.onChange.AsStream(); }
    Engine::Stream<int> OnChangeMusicPlayerVolume() const { return _musicPlayer.onChange.AsStream(); }

    bool IsChanged() const override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ResetToFactory() override;

    Level _background{*this};
    Level _soundEffect{*this};
    Level _musicPlayer{*this};
    /// Lets the player hear the effects' volume after a drag of its slider, which no click ends.
    Engine::Ref<SoundEffectController> _sample;
};

}  // namespace Zentile
