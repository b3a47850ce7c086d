/*
 * Keeps the index of the selected button and passes on changes of it. Selecting the stored index
 * again does nothing, so listeners hear only real changes.
 */
#include "ui/select/SelectableStaticGroup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SelectableStaticGroup> registration;
}

void SelectableStaticGroup::Describe(Fields& fields) {
    fields.Optional("buttons", _buttons);
}

void SelectableStaticGroup::SetSelected(int index) {
    if (index == _selected) return;
    ButtonAt(_selected)->SetSelected(false);
    ButtonAt(index)->SetSelected(true);
    // The index is stored before it is emitted, so a listener that asks Selected gets the new one.
    _selected = index;
    _onChangeSelect.Emit(index);
}

Ref<SelectableButton> SelectableStaticGroup::ButtonAt(int index) const {
    return index >= 0 && index < std::ssize(_buttons) ? _buttons[index] : nullptr;
}

}  // namespace Zentile
