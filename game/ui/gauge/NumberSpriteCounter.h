#pragma once

#include "engine/canvas/Image.h"
#include "ui/text/NumberSpriteInteger.h"

namespace Zentile {

/// A decimal number in sprite digits ("Ui/Gauges/Decimal.template"). It has as many decimals as its
/// `decimalView` has places, and hides them with the point when they are all zero.
class NumberSpriteCounter final : public Engine::Component {
public:
    float Value() const { return _value; }
    void SetValue(float value);

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    /// Draws the value here and not in `Wake`, when the digits below it have not woken and so have no places
    /// yet.
    void Start() override { SetValue(_value); }

    Engine::Ref<NumberSpriteInteger> _integerView;
    Engine::Ref<NumberSpriteInteger> _decimalView;
    Engine::Ref<Engine::Image> _comma;
    float _value = 0;
};

}  // namespace Zentile
