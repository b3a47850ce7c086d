#pragma once

#include "engine/canvas/Image.h"

namespace Zentile {

/// Gives the image beside it one of four colours, by a tension from 0 to 1.
class TensionColor final : public Engine::Component {
public:
    float Tension() const { return _tension; }
    void SetTension(float tension);

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _target = object.GetOrAdd<Engine::Image>(); }
    void Start() override { SetTension(_tension); }

    Engine::Color ColorOf(float tension) const;

    float _tension = 0;
    Engine::Color _first{0, 1, 1, 1};
    Engine::Color _second{0, 1, 0, 1};
    Engine::Color _third{1, 235 / 255.0f, 4 / 255.0f, 1};
    Engine::Color _fourth{1, 0, 1, 1};
    /// The tensions at which the second, third and fourth colour begin.
    float _lowerThreshold = 0.5f;
    float _middleThreshold = 0.7f;
    float _upperThreshold = 0.9f;
    Engine::Ref<Engine::Image> _target;
};

}  // namespace Zentile
