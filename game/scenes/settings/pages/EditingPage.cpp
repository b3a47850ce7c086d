/*
 * Decides when the save button is lit: while a value differs from its saved one, or from a save
 * request until a default is next set.
 */
#include "scenes/settings/pages/EditingPage.h"

#include "engine/content/Fields.h"

namespace Zentile {

void EditingPage::Describe(Engine::Fields& fields) {
    SettingPage::Describe(fields);
    fields.Optional("resetButton", _resetButton);
}

void EditingPage::Start() {
    SettingPage::Start();
    _resetButton->OnClick().Subscribe(*this, [this] { ResetToFactory(); });
    // Doubt begins with the request, before the outcome is known, so a failure needs no further
    // step here.
    OnReqeustSave().Subscribe(*this, [this] { DoubtDefaults(); });
}

void EditingPage::DoubtDefaults() {
    _isInDoubt = true;
    ShowWhetherChanged();
}

void EditingPage::ShowAsSaved() {
    _isInDoubt = false;
    ShowWhetherChanged();
}

void EditingPage::Follow(Level& level) {
    level.slider->Changes().Subscribe(*this, [this, &level](float value) {
        ShowWhetherChanged();
        // The cast drops the fraction, as `Level::Current` does: 3.7 is emitted as 3.
        level.onChange.Emit(static_cast<int>(value));
    });
}

void EditingPage::SetSaved(Level& level, int saved) {
    level.saved = saved;
    level.SetCurrent(saved);
    ShowAsSaved();
}

}  // namespace Zentile
