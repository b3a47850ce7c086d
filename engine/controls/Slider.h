#pragma once

#include "engine/canvas/Rect.h"
#include "engine/controls/Draggable.h"
#include "engine/stream/ReactiveValue.h"

namespace Engine {

/// A number in a range. The handle and the end of the fill travel over their parents, left to right or
/// upwards. When not interactable it is a gauge.
class Slider : public Draggable {
public:
    void Describe(Fields& fields) override;

    float Minimum() const { return _minimum; }
    float Maximum() const { return _maximum; }
    /// These clamp the value into the new range. Where the maximum is below the minimum, the minimum holds.
    void SetRange(float minimum, float maximum);
    void SetMinimum(float minimum) { SetRange(minimum, _maximum); }
    void SetMaximum(float maximum) { SetRange(_minimum, maximum); }

    float Value() const { return _value.Get(); }
    /// The value is clamped into the range; one that is not a number gives the minimum.
    void SetValue(float value);
    /// The value as a fraction of the range, from 0 at the minimum to 1 at the maximum.
    float Fraction() const;

    Stream<float> Values() const { return _value.Values(); }
    Stream<float> Changes() const { return _value.Changes(); }

    const Ref<Rect>& Handle() const { return _handle; }

    /// The value is at the finger before the raw event is emitted.
    void PointerDown(const PointerEvent& event) override;
    void Drag(const PointerEvent& event) override;
    float DragThreshold(const Touch&) const override { return 0; }

protected:
    void Wake() override;

private:
    float Clamped(float value) const;
    void MoveTo(Vector2 screenPoint);
    void Show(float value);

    float _minimum = 0;
    float _maximum = 1;
    bool _wholeNumbers = false;
    Axis _axis = Axis::Horizontal;
    Ref<Rect> _handle;
    Ref<Rect> _fill;
    /// The finger that came last has the handle.
    ContactId _contact = 0;
    ReactiveValue<float> _value{*this};
};

}  // namespace Engine
