#pragma once

#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The effect for a new level ("Ui/Popups/LevelUp.template"). It takes no input and ends by itself.
class LevelUpPopup final : public PopupFrame<bool()> {
public:
    LevelUpPopup() : PopupFrame({.focus = PopupManner::Focus::Never, .endState = "Idle"}) {}

    /// Plays the effect. The task ends with true when the effect is over.
    Engine::Task<bool> Open() override { return Show(); }
    void Close() override {}

private:
    bool Answer() const override { return true; }
};

}  // namespace Zentile
