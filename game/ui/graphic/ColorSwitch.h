#pragma once

#include "engine/canvas/Graphic.h"

namespace Zentile {

/// Paints a graphic in one colour while the switch is active and in another while it is not. The graphic is
/// the one beside it unless `target` is set.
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
