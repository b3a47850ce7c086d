/*
 * Copies the selected preset into the `ColorShift`, or the remembered amounts if the index has no
 * preset. Enabled fetches the shift and remembers its amounts, so it must run before Reset can
 * apply anything.
 */
#include "ui/graphic/ColorModiferSetControl.h"

#include <cmath>

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<ColorModiferSetControl> registration;

void ReadAmount(Fields& fields, std::string_view name, float& amount) {
    fields.Optional(name, amount);
    // Both bounds are allowed: 0.5 and -0.5 pass.
    if (std::abs(amount) > 0.5f) fields.Fail(name, "must lie between -0.5 and 0.5");
}

}  // namespace

void ColorModiferSetControl::Color::Describe(Fields& fields) {
    ReadAmount(fields, "Hue", Hue);
    ReadAmount(fields, "Saturation", Saturation);
    ReadAmount(fields, "Value", Value);
}

void ColorModiferSetControl::Describe(Fields& fields) {
    fields.Optional("colors", _colors);
    fields.Optional("selected", _selected);
}

void ColorModiferSetControl::SetSelected(int index) {
    _selected = index;
    Reset();
}

void ColorModiferSetControl::Reset() {
    const Color& color =
        _selected >= 0 && _selected < std::ssize(_colors) ? _colors[_selected] : _defaultColor;
    _modifier->SetAmounts({color.Hue, color.Saturation, color.Value});
}

void ColorModiferSetControl::Enabled() {
    _modifier = GetObject().Get<ColorShift>();
    // These amounts become the fallback, so enabling again while a preset is applied makes that
    // preset the fallback.
    const auto [hue, saturation, value] = _modifier->GetAmounts();
    _defaultColor = {hue, saturation, value};
}

}  // namespace Zentile
