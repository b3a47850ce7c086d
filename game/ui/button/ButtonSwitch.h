#pragma once

#include "ui/button/TwoFacedButton.h"

namespace Zentile {

/// A two-faced button whose `SetState` only stores: the faces follow when one of them next comes to rest, as
/// after a press. Where code sets the state, take a `ButtonStateSwitch`. No scene places it yet.
class ButtonSwitch final : public TwoFacedButton {
private:
    void Start() override;
};

}  // namespace Zentile
