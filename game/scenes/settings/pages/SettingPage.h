#pragma once

#include "engine/controls/Button.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// What every page of the settings has: a button that saves and one that leaves. A page only asks for these;
/// the `SettingFlow` does them.
class SettingPage : public Engine::Component {
public:
    /// The clicks of the save button while it is lit.
    Engine::Stream<> OnReqeustSave() const { return _onRequestSave.AsStream(); }
    Engine::Stream<> OnRequestHome() const { return _onRequestHome.AsStream(); }

    void Describe(Engine::Fields& fields) override;

protected:
    /// `saveField` is the name by which the scene file gives the save button.
    explicit SettingPage(std::string_view saveField = "decideButton") : _saveField(saveField) {}

    /// A subclass that overrides `Start` must call this one too.
    void Start() override;

    void LightSaveButton(bool isLit) const { _saveButton->SetState(isLit); }

private:
    std::string_view _saveField;
    Engine::Ref<ButtonStateSwitch> _saveButton;
    Engine::Ref<Engine::Button> _homeButton;

    Engine::Subject<> _onRequestSave{*this};
    Engine::Subject<> _onRequestHome{*this};
};

}  // namespace Zentile
