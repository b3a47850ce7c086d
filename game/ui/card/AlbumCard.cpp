/*
 * Registers the album card with the engine and ties its references to the names under which a
 * template sets them.
 */
#include "ui/card/AlbumCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AlbumCard> registration;
}  // namespace

void AlbumCard::Describe(Fields& fields) {
    fields.Optional("jacket", _jacket);
    fields.Optional("title", _title);
    fields.Optional("lockMark", _lockMark);
    // The button is the one on the card's own object unless the template names another.
    fields.Beside("button", _button);
}

}  // namespace Zentile
