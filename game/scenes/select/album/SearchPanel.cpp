/*
 * Stands for one search result and reports its clicks.
 */
#include "scenes/select/album/SearchPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SearchPanel> registration;
}

void SearchPanel::Describe(Fields& fields) {
    fields.Optional("name", _name);
    fields.Optional("jacket", _jacket);
    fields.Beside("button", _button);
}

void SearchPanel::Start() {
    // The id is read at the click, so a later SetMusicId counts for the handler too.
    _button->OnClick().Subscribe(*this, [this] { _onSelect.Emit(_musicId); });
}

}  // namespace Zentile
