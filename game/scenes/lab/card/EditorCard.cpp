/*
 * Registers the card and binds its three parts, all of which content must supply, as the accessors
 * use them unchecked.
 */
#include "scenes/lab/card/EditorCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EditorCard> registration;
}

void EditorCard::Describe(Fields& fields) {
    fields.Required("name", _name);
    fields.Required("jacket", _jacket);
    fields.Required("button", _button);
}

}  // namespace Zentile
