/*
 * Moves the faces through their animators whenever the state changes, and puts both straight into
 * idle states on enabling.
 */
#include "ui/button/ButtonStateSwitch.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ButtonStateSwitch> registration;
}

void ButtonStateSwitch::Describe(Fields& fields) {
    TwoFacedButton::Describe(fields);
    fields.Optional("hideIdleStateName", _hideIdleStateName);
}

void ButtonStateSwitch::SetState(bool state) {
    if (state == State()) return;
    SetShown(state, true);
    SetShown(!state, false);
    TwoFacedButton::SetState(state);
}

void ButtonStateSwitch::Enabled() {
    _disposables = ListenToAnimators();
    // Played outright, since the state may have changed while disabled: with false, the true face
    // hides.
    for (const bool face : {true, false})
        AnimatorOf(face).Play(State() == face ? ShowIdleStateName() : _hideIdleStateName);
}

}  // namespace Zentile
