#pragma once

#include "engine/object/Component.h"

namespace Zentile {

/// A marker's life in seconds, as a scale that runs down from 1 when it appears to 0 when it vanishes. No
/// scene places it yet.
class NormalizedFumenSpace final : public Engine::Component {
public:
    static constexpr float FrontDuration = 0.51666665f;
    static constexpr float BackDuration = 0.28333333f;
    static constexpr float LifeTime = FrontDuration + BackDuration;

    float DrawOffset() const { return _drawOffsetMs / 1000; }
    void SetDrawOffset(float seconds) { _drawOffsetMs = seconds * 1000; }

    /// The part of a marker's life that passes in this frame.
    float Speed() const;
    float Convert(float judgeTime, float current) const {
        return (judgeTime - current + BackDuration + DrawOffset()) / LifeTime;
    }

    void Describe(Engine::Fields& fields) override;

private:
    float _drawOffsetMs = 0;
};

}  // namespace Zentile
