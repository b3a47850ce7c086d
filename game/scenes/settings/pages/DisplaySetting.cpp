/*
 * Wires two on/off choices to their button pairs. A click only sets the choice's current value;
 * the subscription to that value then selects the matching button and refreshes the save button,
 * so clicks, resets and new defaults all take the same path.
 */
#include "scenes/settings/pages/DisplaySetting.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<DisplaySetting> registration;

}  // namespace

void DisplaySetting::Describe(Fields& fields) {
    EditingPage::Describe(fields);
    fields.Optional("comboOnButton", _combo.onButton);
    fields.Optional("comboOffButton", _combo.offButton);
    fields.Optional("judgeErrorOnButton", _judgeError.onButton);
    fields.Optional("judgeErrorOffButton", _judgeError.offButton);
}

void DisplaySetting::Start() {
    EditingPage::Start();
    FollowChoice(_combo);
    FollowChoice(_judgeError);
}

void DisplaySetting::ResetToFactory() {
    _combo.current.Set(Visibility::Visible);
    _judgeError.current.Set(Visibility::Invisible);
}

void DisplaySetting::FollowChoice(Choice& choice) {
    choice.current.Values().Subscribe(*this, [this, &choice](Visibility visibility) {
        choice.onButton->SetSelected(visibility == Visibility::Visible);
        choice.offButton->SetSelected(visibility == Visibility::Invisible);
        ShowWhetherChanged();
    });
    choice.onButton->OnClick().Subscribe(*this, [&choice] { choice.current.Set(Visibility::Visible); });
    choice.offButton->OnClick().Subscribe(*this, [&choice] { choice.current.Set(Visibility::Invisible); });
}

void DisplaySetting::SetSavedChoice(Choice& choice, Visibility saved) {
    // `saved` is written before `current`, so a subscriber that hears the new current value
    // already finds the two equal. ShowAsSaved comes last and also ends the doubt that a save
    // request began.
    choice.saved = saved;
    choice.current.Set(saved);
    ShowAsSaved();
}

}  // namespace Zentile
