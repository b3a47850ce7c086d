/*
 * Registers the view and binds its jacket, title and artist, which hold its whole state, since no
 * copies are kept.
 */
#include "scenes/select/album/AlbumInformationView.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AlbumInformationView> registration;
}

void AlbumInformationView::Describe(Fields& fields) {
    fields.Optional("jacket", _jacket);
    fields.Optional("title", _title);
    fields.Optional("artist", _artist);
}

}  // namespace Zentile
