#pragma once

#include "engine/controls/Control.h"

namespace Engine {

/// A tap goes: the selection moves, down, up, raw click, click.
class Button : public Control {
public:
    /// Not when it is not interactable, the press became a drag, or the finger was lifted elsewhere.
    Stream<> OnClick() const { return _onClick.AsStream(); }

protected:
    void Clicked() override;

private:
    Subject<> _onClick{*this};
};

}  // namespace Engine
