#pragma once

#include "scenes/home/login/LoginBonusItem.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Shows the item of today's stamp. It answers true at the moment it is closed.
class LoginBonusGetPopup final : public PopupFrame<bool(Engine::Ref<LoginBonusItem>)> {
public:
    LoginBonusGetPopup() : PopupFrame({.answers = PopupManner::Answers::AtClose}) {}

    /// Shows the item of that panel. The popup shares its picture, so the panel must stay while the popup is
    /// open.
    Engine::Task<bool> Open(Engine::Ref<LoginBonusItem> itemInfo) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<LoginBonusItem> _item;
};

}  // namespace Zentile
