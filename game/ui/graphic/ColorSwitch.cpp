/*
 * Keeps a flag and paints the target in the colour that belongs to it, on Start and at each
 * SetActive, even if the flag stays the same.
 */
#include "ui/graphic/ColorSwitch.h"

#include "engine/content/Registration.h"

namespace Zentile {

namespace {
const Engine::Registration<ColorSwitch> registration;
}

void ColorSwitch::Describe(Engine::Fields& fields) {
    fields.Optional("status", _status);
    fields.Optional("activeColor", _activeColor);
    fields.Optional("deactiveColor", _deactiveColor);
    fields.Beside("target", _target);
}

void ColorSwitch::SetActive(bool active) {
    _status = active;
    _target->SetColor(active ? _activeColor : _deactiveColor);
}

}  // namespace Zentile
