/*
 * Binds the views of a pack's row to content and keeps its button open to presses.
 */
#include "scenes/store/packs/StorePackCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<StorePackCard> registration;
}

void StorePackCard::Describe(Fields& fields) {
    fields.Optional("title", _title);
    fields.Optional("jacket", _jacket);
    fields.Optional("packPrice", _packPrice);
    fields.Optional("zBlockPackPrice", _zBlockPackPrice);
    fields.Optional("zBlockImage", _zBlockImage);
    fields.Optional("zBlockKind", _zBlockKind);
    fields.Beside("button", _button);
}

void StorePackCard::Start() {
    // A change of state may not leave the button dead: whichever state it takes, it is made
    // interactable again.
    _button->OnChangeState().Subscribe(*this, [this] { _button->SetInteractable(true); });
}

}  // namespace Zentile
