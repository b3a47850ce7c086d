#pragma once

#include "engine/object/Component.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundMixer.h"

namespace Engine {

/// Plays one clip at a time through a bus of the `SoundMixer`. An object may carry several. It is silent
/// while it is disabled or its object inactive.
class SoundSource final : public Component {
public:
    /// Plays the clip from its beginning, also when it is playing already. Does nothing without a clip.
    void Play();
    void Stop();
    /// False again once the clip has been heard to its end.
    bool IsPlaying() const;

    /// The clip that `Play` plays. It is kept when the playing ends.
    const std::shared_ptr<SoundClip>& Clip() const { return _clip; }
    /// Another clip, or none, stops the source.
    void SetClip(std::shared_ptr<SoundClip> clip);

    float Volume() const { return _manner.volume; }
    /// The volume is a factor, and is clamped to the range from 0 to 1.
    void SetVolume(float volume);

    void Describe(Fields& fields) override;

private:
    void Disabled() override { Stop(); }

    std::shared_ptr<SoundClip> _clip;
    SoundMixer::Manner _manner;
};

}  // namespace Engine
