#pragma once

#include "engine/controls/Slider.h"
#include "ui/gauge/TensionColor.h"

namespace Zentile {

class SessionPlayer;

/// Keeps the `TensionColor` beside it at the tension of its `sessionPlayer`, if it has one.
class TensionColorController final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _target = object.GetOrAdd<TensionColor>(); }
    void Start() override;

    Engine::Ref<SessionPlayer> _sessionPlayer;
    Engine::Ref<TensionColor> _target;
};

/// Keeps the slider beside it, from 0 to 1, at the tension of its `sessionPlayer`, if it has one.
class TensionShutter final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _slider = object.GetOrAdd<Engine::Slider>(); }
    void Start() override;

    Engine::Ref<SessionPlayer> _sessionPlayer;
    Engine::Ref<Engine::Slider> _slider;
};

}  // namespace Zentile
