#pragma once

#include "ui/button/TwoFacedButton.h"

namespace Zentile {

/// The decide, save and next button of most screens, and in mode `Toggle` a switch with two faces. Place
/// "Ui/Buttons/Decide.template", or one of the switches beside it.
///
///     _save->SetState(page.IsChanged());
///     _save->OnActiveClick().Subscribe(*this, [this] { return Save(); });
class ButtonStateSwitch final : public TwoFacedButton {
public:
    /// Sets the state. The faces begin to change places at once.
    void SetState(bool state) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Enabled() override;
    void Disabled() override { _disposables = {}; }

    std::string _hideIdleStateName = "HideIdle";
    Engine::Subscription _disposables;
};

}  // namespace Zentile
