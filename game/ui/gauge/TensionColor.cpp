/*
 * Sorts a tension into one of four bands and gives the image that band's colour. Start applies the
 * tension read from content, and SetTension replaces it.
 */
#include "ui/gauge/TensionColor.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TensionColor> registration;
}  // namespace

void TensionColor::Describe(Fields& fields) {
    fields.Optional("tension", _tension);
    fields.Optional("first", _first);
    fields.Optional("second", _second);
    fields.Optional("third", _third);
    fields.Optional("fourth", _fourth);
    fields.Optional("lowerThreshold", _lowerThreshold);
    fields.Optional("middleThreshold", _middleThreshold);
    fields.Optional("upperThreshold", _upperThreshold);
}

void TensionColor::SetTension(float tension) {
    _tension = tension;
    _target->SetColor(ColorOf(tension));
}

Color TensionColor::ColorOf(float tension) const {
    // The comparisons are strict, so a tension equal to a threshold belongs to the band above: 0.7
    // with the defaults gives `_third`.
    if (tension < _lowerThreshold) return _first;
    if (tension < _middleThreshold) return _second;
    return tension < _upperThreshold ? _third : _fourth;
}

}  // namespace Zentile
