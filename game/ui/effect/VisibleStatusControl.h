#pragma once

#include "engine/object/Component.h"

namespace Zentile {

/// Shows and hides its object: by the bool "Play" of the animator beside it, such as
/// "Ui/Motion/Appear.animator", or without one by activating it.
class VisibleStatusControl final : public Engine::Component {
public:
    /// The value of the last `SetVisible`, whatever the animation shows.
    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);

    void Describe(Engine::Fields& fields) override;

private:
    bool _isVisible = false;
};

}  // namespace Zentile
