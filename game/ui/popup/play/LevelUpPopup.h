#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The effect for a new level ("Ui/Popups/LevelUp.template"). It takes no input and ends by itself.
class LevelUpPopup final : public PopupFrame<bool()> {
public:
    LevelUpPopup() : PopupFrame({.focus = PopupManner::Focus::Never, .endState = "Idle"}) {}

    /// Sets the new level, which the effect names.
    void SetLevel(int level) { _level->SetText(std::to_string(level)); }
    /// Plays the effect. The task ends with true when the effect is over.
    Engine::Task<bool> Open() override { return Show(); }
    void Close() override {}

    void Describe(Engine::Fields& fields) override;

private:
    bool Answer() const override { return true; }

    Engine::Ref<Engine::Text> _level;
};

}  // namespace Zentile
