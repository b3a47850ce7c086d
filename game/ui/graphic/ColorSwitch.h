#pragma once

#include "engine/canvas/Graphic.h"

namespace Zentile {

/// Paints a graphic, unless set the one beside it, in one colour while it is active and in another while not.
class ColorSwitch final : public Engine::Component {
public:
    bool IsActive() const { return _status; }
    void SetActive(bool active);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetActive(_status); }

    bool _status = false;
    Engine::Color _activeColor{1, 1, 1, 1};
    Engine::Color _deactiveColor{1, 1, 1, 0.25f};
    Engine::Ref<Engine::Graphic> _target;
};

}  // namespace Zentile
