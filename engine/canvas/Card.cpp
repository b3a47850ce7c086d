/*
 * Turns a canvas that is never shown into PNG bytes; one width and height serve both as its
 * surface and as the size of its picture, so a unit is a pixel.
 */
#include "engine/canvas/Card.h"

#include "engine/canvas/Drawing.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/content/Registration.h"
#include "engine/platform/Png.h"

namespace Engine {
namespace {

const Registration<Card> registration;

}  // namespace

void Card::Describe(Fields& fields) {
    fields.Optional("width", _width);
    fields.Optional("height", _height);
    if (_width <= 0 || _height <= 0) fields.Fail(_width <= 0 ? "width" : "height", "must be above 0");
}

Bytes Card::ToPng() const {
    // Layout must be settled first, or the picture would be taken from rects not yet brought up to
    // date.
    Layout::Settle();
    return Png::Encode(Drawing::TakePicture(*this, _width, _height), Png::Channels::Rgb);
}

Placement Card::Surface() const {
    return {{{}, {static_cast<float>(_width), static_cast<float>(_height)}}};
}

}  // namespace Engine
