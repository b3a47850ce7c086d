#include "ui/gauge/NumberSpriteCounter.h"

#include <cmath>

#include "engine/content/Registration.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NumberSpriteCounter> registration;
}  // namespace

void NumberSpriteCounter::Describe(Fields& fields) {
    fields.Required("integerView", _integerView);
    fields.Required("decimalView", _decimalView);
    fields.Required("comma", _comma);
    fields.Optional("value", _value);
}

void NumberSpriteCounter::Wake() {
    _decimalView->SetFilled(true);
}

void NumberSpriteCounter::SetValue(float value) {
    // Decimals that have not woken have no places. The number would seem whole, and hide them for good.
    if (_decimalView->Capacity() == 0) _decimalView->Reset();
    _value = value;
    _integerNumber = static_cast<int>(value);
    const float unit = std::pow(10.0f, static_cast<float>(_decimalView->Capacity()));
    _decimalNumber = static_cast<int>(std::lrint((value - static_cast<float>(_integerNumber)) * unit));

    _integerView->SetValue(_integerNumber);
    ShowGraphic(_comma, _decimalNumber != 0);
    _decimalView->GetObject().SetActive(_decimalNumber != 0);
    _decimalView->SetValue(_decimalNumber);
}

}  // namespace Zentile
