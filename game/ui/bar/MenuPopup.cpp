/*
 * Turns a click on a tile into the popup's answer, which is that tile's page with `Selected` set.
 */
#include "ui/bar/MenuPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MenuPopup> registration;
}  // namespace

void MenuPopup::Describe(Fields& fields) {
    ChoicePopup::Describe(fields);
    for (Choice& choice : _choices) fields.Optional(choice.field, choice.button);
}

void MenuPopup::Start() {
    for (const Choice& choice : _choices) CloseOn(choice.button, {true, choice.page});
}

}  // namespace Zentile
