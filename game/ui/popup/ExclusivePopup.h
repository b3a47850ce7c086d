#pragma once

#include "ui/popup/Popup.h"

namespace Zentile {

/// A popup that, while it has the focus, closes on a press outside it. No scene places it yet.
class ExclusivePopup : public Popup {
protected:
    void AddNeeded(Engine::Object& object) override;
    void Start() override;
};

}  // namespace Zentile
