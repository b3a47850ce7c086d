#pragma once

#include "engine/canvas/Graphic.h"

namespace Zentile {

/// Lies over one panel while the chip of a hold is chosen: it marks the held panel and dims those that cannot
/// be chosen.
class PanelEditableStatusView final : public Engine::Component {
public:
    bool IsEditable() const { return !_invalidStatusView || !_invalidStatusView->IsEnabled(); }
    void SetIsEditable(bool isEditable);
    bool IsPressed() const { return _pressedStatusView && _pressedStatusView->IsEnabled(); }
    void SetIsPressed(bool isPressed);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetIsEditable(true); }

    Engine::Ref<Engine::Graphic> _invalidStatusView;
    Engine::Ref<Engine::Graphic> _pressedStatusView;
};

}  // namespace Zentile
