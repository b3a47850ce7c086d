#pragma once

#include "engine/object/Component.h"

namespace Zentile {

class SoundEffectTrack;
enum class SoundEffectPlayType;

/// Plays the sounds of its track by label. Without a track, and for an unknown label, nothing happens. An
/// animation may call the three methods by name.
class SoundEffectController final : public Engine::Component {
public:
    /// The track whose sounds are played; may be null.
    const std::shared_ptr<SoundEffectTrack>& EffectTrack() const { return _effectTrack; }
    void SetEffectTrack(std::shared_ptr<SoundEffectTrack> track) { _effectTrack = std::move(track); }

    void PlayBy(std::string_view label) const;
    /// Plays the sound unless it is playing already.
    void ExclusivePlayBy(std::string_view label) const;
    /// Stops every copy of the sound, whoever started it. It works in silent mode too.
    void Stop(std::string_view label) const;

    void Describe(Engine::Fields& fields) override;
    bool Receive(std::string_view method, std::string_view argument) override;

private:
    void Play(std::string_view label, SoundEffectPlayType type) const;

    std::shared_ptr<SoundEffectTrack> _effectTrack;
    bool _isSilent = false;
};

}  // namespace Zentile
