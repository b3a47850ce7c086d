#include "shared/albums/MusicSelectAlbumCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MusicSelectAlbumCard> registration;
}

void MusicSelectAlbumCard::Describe(Fields& fields) {
    fields.Optional("jacket", _jacket);
    fields.Optional("comment", _comment);
    fields.Beside("button", _button);
}

void MusicSelectAlbumCard::Start() {
    // A list remembers the card that was tapped last, and selects it again when it is scrolled back into
    // view.
    _button->SetSelected(false);
    _button->OnChangeState().Subscribe(*this, [this](bool isSelected) {
        if (!isSelected) return;
        _onSelect.Emit();
        _button->SetSelected(false);
    });
}

}  // namespace Zentile
