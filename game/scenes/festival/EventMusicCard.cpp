/*
 * Binds the parts of a song row as required fields, which the accessors in the header use without
 * a check.
 */
#include "scenes/festival/EventMusicCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<EventMusicCard> registration;
}

void EventMusicCard::Describe(Fields& fields) {
    fields.Required("title", _title);
    fields.Required("artist", _artist);
    fields.Required("jacket", _jacket);
    fields.Required("button", _button);
}

}  // namespace Zentile
