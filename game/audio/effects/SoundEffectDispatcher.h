#pragma once

#include "engine/motion/timeline/TimelineMarker.h"
#include "engine/object/Component.h"

namespace Zentile {

/// Plays the effect labelled `soundEffect`, given a `SoundEffectDispatcher` beside the timeline's player. No
/// scene places it yet.
class SoundEffectMarker final : public Engine::TimelineMarker {
public:
    const std::string& SoundEffect() const { return _soundEffect; }
    /// Whether the marker is passed over while its sound is playing already.
    bool IsExclusive() const { return _isExclusive; }

    void Describe(Engine::Fields& fields) override;

private:
    std::string _soundEffect;
    bool _isExclusive = false;
};

/// Hands the `SoundEffectMarker`s of the timeline beside it to the `SoundEffectController` beside it. No
/// scene places it yet.
class SoundEffectDispatcher final : public Engine::Component, public Engine::MarkerReceiver {
public:
    void OnNotify(const Engine::TimelineMarker& marker) override;

private:
    void AddNeeded(Engine::Object& object) override;
};

}  // namespace Zentile
