/*
 * Turns the state changes of the row's button into a selection stream, and leaves the texts and
 * picture to whoever fills the row.
 */
#include "scenes/select/panels/MusicSelectPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MusicSelectPanel> registration;
}

void MusicSelectPanel::Describe(Fields& fields) {
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("artistLabel", _artistLabel);
    fields.Optional("jacket", _jacket);
    fields.Beside("button", _button);
    fields.Beside("animator", _animator);
}

void MusicSelectPanel::Wake() {
    _button->OnChangeState().Subscribe(*this, [this](bool isSelected) {
        // Deselection is dropped, so listeners hear of a row only when it gains the selection.
        if (isSelected) _onSelect.Emit(0);
    });
}

}  // namespace Zentile
