#pragma once

#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// Holds the animator beside it at a position in its present state, so that it moves with a song and not by
/// itself.
class AnimationBeatScaler final : public Engine::Component {
public:
    /// The position within the animator's present state, from 0 to 1.
    float Beat() const { return _beat; }
    void SetBeat(float beat) { _beat = beat; }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Animator>(); }
    void Update() override { GetObject().Get<Engine::Animator>()->Seek(_beat); }

    float _beat = 0;
};

}  // namespace Zentile
