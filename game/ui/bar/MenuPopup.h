#pragma once

#include <array>

#include "core/scene/TransitionCommand.h"
#include "ui/popup/ChoicePopup.h"

namespace Zentile {

struct MenuChoice {
    /// Whether the player chose a page. When the popup was closed without a choice, `Type` is the last one
    /// chosen.
    bool Selected = false;
    MenuType Type = MenuType::Profile;

    bool operator==(const MenuChoice&) const = default;
};

/// The choice among the pages of the menu scene, above the menu bar ("Ui/Bars/MenuPopup.template").
class MenuPopup final : public ChoicePopup<MenuChoice> {
public:
    void Describe(Engine::Fields& fields) override;

private:
    struct Choice {
        std::string_view field;
        MenuType page{};
        Engine::Ref<Engine::Button> button = nullptr;
    };

    void Start() override;

    std::array<Choice, 11> _choices{{
        {"profileButton", MenuType::Profile},
        {"presentButton", MenuType::Present},
        {"noticeButton", MenuType::Notice},
        {"friendButton", MenuType::Friend},
        {"missionButton", MenuType::Mission},
        {"arcadeButton", MenuType::Profile},
        {"itemButton", MenuType::Item},
        {"howtoButton", MenuType::HowTo},
        {"policyButton", MenuType::PolicyCheck},
        {"transferButton", MenuType::VarnexTransit},
        {"contactButton", MenuType::Contact},
    }};
};

}  // namespace Zentile
