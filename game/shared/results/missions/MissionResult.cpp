/*
 * Turns the animator's states and the button's changes into the row's three streams. Open and
 * Close set the animator's "Play" flag and lock the button; reaching "ShowIdle" unlocks it, and
 * reaching "End" reports that the row is gone.
 */
#include "shared/results/missions/MissionResult.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MissionResult> registration;
}

void MissionResult::Describe(Fields& fields) {
    fields.Optional("tagText", _tagText);
    fields.Optional("titleText", _titleText);
    fields.Optional("statusText", _statusText);
    fields.Optional("newIcon", _newIcon);
    fields.Optional("successIcon", _successIcon);
    fields.Optional("statusGauge", _statusGauge);
}

// Start subscribes to both components, so they are fetched or added here.
void MissionResult::AddNeeded(Object& object) {
    _animator = object.GetOrAdd<Animator>();
    _button = object.GetOrAdd<SelectableButton>();
}

void MissionResult::Start() {
    _animator->OnEntered("ShowIdle").Subscribe(*this, [this] {
        _button->SetInteractable(true);
        _onShowIdle.Emit(true);
    });
    _animator->OnEntered("End").Subscribe(*this, [this] { _onEnd.Emit(true); });
    _button->OnChangeState().Subscribe(*this, [this](bool isSelected) {
        // The button reports deselection too, which is no tap.
        if (isSelected) _onClick.Emit(true);
    });
}

void MissionResult::SetShown(bool isShown) {
    _animator->SetBool("Play", isShown);
    // The button is disabled and not selected, since selecting it would count as a tap.
    _button->SetInteractable(false);
}

}  // namespace Zentile
