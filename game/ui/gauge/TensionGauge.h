#pragma once

#include "engine/controls/Slider.h"

namespace Zentile {

/// The slider beside it as a gauge from 0 to 1, which is emptied at the start ("Ui/Gauges/Tension.template").
/// No scene places it yet.
class TensionGauge final : public Engine::Component {
public:
    float Value() const { return _gauge->Value(); }
    void SetValue(float value) { _gauge->SetValue(value); }

private:
    void AddNeeded(Engine::Object& object) override { _gauge = object.GetOrAdd<Engine::Slider>(); }
    void Start() override;

    Engine::Ref<Engine::Slider> _gauge;
};

}  // namespace Zentile
