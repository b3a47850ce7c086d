/*
 * Keeps a list of colours and an index into it, and repaints the target on waking and at each
 * SetCurrentIndex.
 */
#include "ui/graphic/ColorControl.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ColorControl> registration;
}

void ColorControl::Describe(Fields& fields) {
    fields.Beside("target", _target);
    fields.Optional("colors", _colors);
    fields.Optional("index", _index);
}

void ColorControl::SetCurrentIndex(int index) {
    _index = HasColorAt(index) ? index : -1;
    Paint();
}

Color ColorControl::CurrentColor() const {
    // The index is checked again because one read from content is stored as it stands.
    return HasColorAt(_index) ? _colors[_index] : Color{0, 0, 0, 0};
}

}  // namespace Zentile
