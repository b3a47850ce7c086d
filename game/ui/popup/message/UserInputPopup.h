#pragma once

#include "engine/controls/InputField.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Asks for a text ("Ui/Popups/Input.template"). Only its button closes it. It checks nothing, and keeps what
/// was typed from one opening to the next, so that a refused text can be corrected.
class UserInputPopup final : public PopupFrame<std::string()> {
public:
    UserInputPopup() : PopupFrame({.focus = PopupManner::Focus::Never}) {}

    Engine::Task<std::string> Open() override { return Show(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { CloseOn(_enter); }
    std::string Answer() const override { return _inputField->GetText(); }

    Engine::Ref<Engine::InputField> _inputField;
    Engine::Ref<Engine::Button> _enter;
};

}  // namespace Zentile
