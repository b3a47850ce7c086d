#include "engine/controls/Slider.h"

#include <algorithm>
#include <cmath>
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Slider> registration;

float FractionOf(float value, float from, float to) {
    return to > from ? (value - from) / (to - from) : 0;
}

void Anchor(Rect& rect, Axis axis, float from, float to) {
    Vector2 min = rect.AnchorMin();
    Vector2 max = rect.AnchorMax();
    Along(axis, min) = from;
    Along(axis, max) = to;
    rect.SetAnchors(min, max);
}

}  // namespace

void Slider::Describe(Fields& fields) {
    Draggable::Describe(fields);
    float value = Value();
    fields.Optional("minimum", _minimum);
    fields.Optional("maximum", _maximum);
    fields.Optional("value", value);
    fields.Optional("wholeNumbers", _wholeNumbers);
    fields.Optional("axis", _axis);
    fields.Optional("handle", _handle);
    fields.Optional("fill", _fill);
    _value.Set(Clamped(value));
}

void Slider::SetRange(float minimum, float maximum) {
    if (minimum == _minimum && maximum == _maximum) return;
    _minimum = minimum;
    _maximum = maximum;
    SetValue(Value());
}

void Slider::SetValue(float value) {
    value = Clamped(value);
    Show(value);
    _value.Set(value);
}

float Slider::Fraction() const {
    return FractionOf(Value(), _minimum, _maximum);
}

void Slider::PointerDown(const PointerEvent& event) {
    _contact = event.contact;
    MoveTo(event.position);
    Draggable::PointerDown(event);
}

void Slider::Drag(const PointerEvent& event) {
    if (event.contact == _contact) MoveTo(event.position);
    Draggable::Drag(event);
}

void Slider::Wake() {
    Draggable::Wake();
    Show(Value());
}

float Slider::Clamped(float value) const {
    if (std::isnan(value)) return _minimum;
    return std::max(_minimum, std::min(_wholeNumbers ? std::round(value) : value, _maximum));
}

void Slider::MoveTo(Vector2 screenPoint) {
    if (!IsInteractable()) return;
    const Ref<Rect>& moving = _handle ? _handle : _fill;
    const Ref<Rect> track = moving ? moving->Parent() : GetObject().Get<Rect>();
    const Box way = track->Bounds();
    const float finger = Along(_axis, track->WorldToLocal(screenPoint));
    SetValue(std::lerp(_minimum, _maximum, FractionOf(finger, Along(_axis, way.min), Along(_axis, way.max))));
}

void Slider::Show(float value) {
    const float fraction = FractionOf(value, _minimum, _maximum);
    if (_handle) Anchor(*_handle, _axis, fraction, fraction);
    if (_fill) Anchor(*_fill, _axis, 0, fraction);
}

}  // namespace Engine
