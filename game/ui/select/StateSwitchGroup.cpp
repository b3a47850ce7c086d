/*
 * Turns a row of switches into a choice of one: from Start on, an active click on a switch turns
 * the former one off and the clicked one on.
 */
#include "ui/select/StateSwitchGroup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<StateSwitchGroup> registration;
}

void StateSwitchGroup::Describe(Fields& fields) {
    fields.Optional("switches", _switches);
    fields.Optional("selected", _selected);
}

void StateSwitchGroup::SetSelected(int index) {
    SwitchAt(_selected)->SetState(false);
    // Unlike the former index, a new one without a switch is not kept: with three switches, 3 is
    // stored as -1.
    _selected = SwitchAt(index) ? index : -1;
    SwitchAt(_selected)->SetState(true);
}

void StateSwitchGroup::Start() {
    for (int index = 0; index < std::ssize(_switches); ++index)
        _switches[index]->OnActiveClick().Subscribe(*this, [this, index] { SetSelected(index); });
}

Ref<ButtonSwitch> StateSwitchGroup::SwitchAt(int index) const {
    return index >= 0 && index < std::ssize(_switches) ? _switches[index] : nullptr;
}

}  // namespace Zentile
