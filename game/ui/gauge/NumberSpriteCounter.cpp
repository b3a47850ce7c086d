/*
 * Splits a number into a whole and a decimal part, each drawn by its own digit view. The number of
 * places in the decimal view sets the precision.
 */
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
    const int whole = static_cast<int>(value);
    const float unit = std::pow(10.0f, static_cast<float>(_decimalView->Capacity()));
    // With two places the unit is 100. For 3.3 the float remainder comes to a little under 30, so
    // cutting it off would give 29 where rounding gives 30.
    const int decimals = static_cast<int>(std::lrint((value - static_cast<float>(whole)) * unit));

    _integerView->SetValue(whole);
    ShowGraphic(_comma, decimals != 0);
    _decimalView->GetObject().SetActive(decimals != 0);
    _decimalView->SetValue(decimals);
}

}  // namespace Zentile
