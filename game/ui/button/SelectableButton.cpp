/*
 * Keeps the selection in the button's own interactable flag, so the click that selects it also
 * makes it not interactable.
 */
#include "ui/button/SelectableButton.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SelectableButton> registration;
}

void SelectableButton::Describe(Fields& fields) {
    Button::Describe(fields);
    if (fields.Find("unusableAlpha")) fields.Fail("unusableAlpha", "would fade the selected button");
}

void SelectableButton::SetSelected(bool selected) {
    if (selected == IsSelected()) return;
    // Set before the emit, so that a listener calling IsSelected already reads the new value.
    SetInteractable(!selected);
    _onChangeState.Emit(selected);
}

void SelectableButton::Start() {
    OnClick().Subscribe(*this, [this] { SetSelected(true); });
}

}  // namespace Zentile
