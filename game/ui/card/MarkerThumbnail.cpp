/*
 * Registers the component and binds the image that it names, which a template may leave out.
 */
#include "ui/card/MarkerThumbnail.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MarkerThumbnail> registration;
}  // namespace

void MarkerThumbnail::Describe(Fields& fields) {
    fields.Optional("thumbnail", _thumbnail);
}

}  // namespace Zentile
