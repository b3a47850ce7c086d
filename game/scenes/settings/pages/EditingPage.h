#pragma once

#include "engine/controls/Slider.h"
#include "scenes/settings/pages/SettingPage.h"

namespace Zentile {

/// A page that holds each of its settings twice: as it is saved (the "default") and as it is being edited
/// (the "current" value). Its save button is lit while the two differ, and after a failed save until one
/// succeeds, since the server may have taken what failed. Setting a default also makes it the current value.
class EditingPage : public SettingPage {
public:
    virtual bool IsChanged() const = 0;
    /// Keeps the save button lit until a save succeeds. Call this when the server may hold other values than
    /// the defaults.
    void DoubtDefaults();

    void Describe(Engine::Fields& fields) override;

protected:
    /// A whole number that is edited on a slider.
    struct Level {
        explicit Level(EditingPage& page) : onChange(page) {}

        /// The level at which the slider stands; the saved level when there is no slider.
        int Current() const { return slider ? static_cast<int>(slider->Value()) : saved; }
        void SetCurrent(int level) const { slider->SetValue(static_cast<float>(level)); }
        bool IsChanged() const { return Current() != saved; }

        Engine::Ref<Engine::Slider> slider;
        int saved = 0;
        Engine::Subject<int> onChange;
    };

    using SettingPage::SettingPage;

    /// A subclass that overrides `Start` must call this one too.
    void Start() override;
    /// Answers the reset button: it goes to the values of a new player, not to the saved ones.
    virtual void ResetToFactory() = 0;

    void ShowWhetherChanged() const { LightSaveButton(_isInDoubt || IsChanged()); }
    /// Call this when a default has been set, which the owner does after a successful save.
    void ShowAsSaved();
    /// Makes each move of the level's slider reach the save button and the level's stream. Call it from
    /// `Start`.
    void Follow(Level& level);
    void SetSaved(Level& level, int saved);

private:
    Engine::Ref<Engine::Button> _resetButton;
    /// Whether the server may hold other values than the defaults.
    bool _isInDoubt = false;
};

}  // namespace Zentile
