/*
 * Ties the card to its labels, jacket and difficulty icons, all of them required because the
 * accessors use them without a check.
 */
#include "scenes/lottery/albums/JukeBoxMusicCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<JukeBoxMusicCard> registration;
}

void JukeBoxMusicCard::Describe(Fields& fields) {
    fields.Required("titleLabel", _titleLabel);
    fields.Required("artistLabel", _artistLabel);
    fields.Required("jacket", _jacket);
    fields.Required("basicIcon", _basicIcon);
    fields.Required("advanceIcon", _advanceIcon);
    fields.Required("extremeIcon", _extremeIcon);
}

}  // namespace Zentile
