/*
 * Registers the chart card and binds its labels and marks. All are optional, so a template may
 * leave some out.
 */
#include "ui/card/FumenCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FumenCard> registration;
}  // namespace

void FumenCard::Describe(Fields& fields) {
    fields.Optional("title", _title);
    fields.Optional("author", _author);
    fields.Optional("official", _official);
    fields.Optional("fumenAttribute", _fumenAttribute);
}

}  // namespace Zentile
