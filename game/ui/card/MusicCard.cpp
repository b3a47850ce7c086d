/*
 * Registers the song card and binds its two labels and its jacket, each of which is optional.
 */
#include "ui/card/MusicCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MusicCard> registration;
}  // namespace

void MusicCard::Describe(Fields& fields) {
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("artistLabel", _artistLabel);
    fields.Optional("jacket", _jacket);
}

}  // namespace Zentile
