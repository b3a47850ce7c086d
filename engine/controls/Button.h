#pragma once

#include "engine/controls/Control.h"

namespace Engine {

/// A control that reports taps. A tap first moves the selection; then come down, up, the raw click and the
/// click.
class Button : public Control {
public:
    /// Emits for each tap, unless the button is not interactable, the press became a drag, or the finger was
    /// lifted elsewhere.
    Stream<> OnClick() const { return _onClick.AsStream(); }

protected:
    void Clicked() override;

private:
    Subject<> _onClick{*this};
};

}  // namespace Engine
