#pragma once

#include "engine/controls/Slider.h"
#include "scenes/settings/pages/SettingPage.h"

namespace Zentile {

/// A page that holds each of its settings twice: as it is saved (the "default") and as it is being edited
/// (the "current" value). Its save button is lit exactly while the two differ. Setting a default also makes
/// it the current value.
class EditingPage : public SettingPage {
public:
    virtual bool IsChanged() const = 0;

    void Describe(Engine::Fields& fields) override;

protected:
    /// A whole number that is edited on a slider.
    struct Level {
        explicit Level(EditingPage& page) : onChange(page) {}

        /// The saved level when there is no slider.
        int Current() const { return slider ? static_cast<int>(slider->Value()) : saved; }
        void SetCurrent(int level) const { slider->SetValue(static_cast<float>(level)); }
        bool IsChanged() const { return Current() != saved; }

        Engine::Ref<Engine::Slider> slider;
        int saved = 0;
        Engine::Subject<int> onChange;
    };

    using SettingPage::SettingPage;

    /// Who overrides this calls it.
    void Start() override;
    /// The reset button's work. It goes to the values of a new player, not to the saved ones.
    virtual void ResetToFactory() = 0;

    void ShowWhetherChanged() const { LightSaveButton(IsChanged()); }
    /// For `Start`: from now on each move of the slider reaches the save button and the level's stream.
    void Follow(Level& level);
    void SetSaved(Level& level, int saved);

private:
    Engine::Ref<Engine::Button> _resetButton;
};

}  // namespace Zentile
