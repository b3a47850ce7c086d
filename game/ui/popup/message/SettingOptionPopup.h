#pragma once

#include "core/scene/TransitionCommand.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

struct SettingChoice {
    /// False when the popup was closed without a choice; `Setting` is then the last one chosen.
    bool Selected = false;
    SettingType Setting = SettingType::Marker;

    bool operator==(const SettingChoice&) const = default;
};

/// The menu of the five setting pages, above the menu bar ("Ui/Popups/SettingOption.template"). It is not
/// modal: a press outside it closes it.
class SettingOptionPopup final : public PopupFrame<SettingChoice()> {
public:
    SettingOptionPopup() : PopupFrame({.focus = PopupManner::Focus::Never}) {}

    Engine::Task<SettingChoice> Open() override;
    /// From `Open` until the popup is gone.
    bool IsOpen() const { return _isOpen; }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override;
    void Wake() override;
    void Start() override;

    SettingChoice NoChoice() const { return {false, Answer().Setting}; }

    Engine::Ref<Engine::Button> _markerSettingButton;
    Engine::Ref<Engine::Button> _judgeSettingButton;
    Engine::Ref<Engine::Button> _touchSettingButton;
    Engine::Ref<Engine::Button> _displaySettingButton;
    Engine::Ref<Engine::Button> _volumeSettingButton;
    bool _isOpen = false;
};

}  // namespace Zentile
