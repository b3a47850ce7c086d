#pragma once

#include "core/scene/TransitionCommand.h"
#include "ui/popup/ChoicePopup.h"

namespace Zentile {

struct SettingChoice {
    /// Whether the player chose a page. When the popup was closed without a choice, `Setting` is the last one
    /// chosen.
    bool Selected = false;
    SettingType Setting = SettingType::Marker;

    bool operator==(const SettingChoice&) const = default;
};

/// The menu of the five setting pages, above the menu bar ("Ui/Popups/SettingOption.template").
class SettingOptionPopup final : public ChoicePopup<SettingChoice> {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _markerSettingButton;
    Engine::Ref<Engine::Button> _judgeSettingButton;
    Engine::Ref<Engine::Button> _touchSettingButton;
    Engine::Ref<Engine::Button> _displaySettingButton;
    Engine::Ref<Engine::Button> _volumeSettingButton;
};

}  // namespace Zentile
