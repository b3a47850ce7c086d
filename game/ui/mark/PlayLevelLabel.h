#pragma once

#include "core/util/Fraction.h"
#include "engine/text/Text.h"

namespace Zentile {

/// Writes a chart's level into the label beside it ("Ui/Marks/Level.template"): the whole number, and from
/// level 9 up also the tenths, in smaller type.
class PlayLevelLabel final : public Engine::Component {
public:
    Fraction Level() const { return _level; }
    /// The level of a missing chart, 0/0, is shown as 0.
    void SetLevel(Fraction level);

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _textView = object.GetOrAdd<Engine::Text>(); }

    /// The sizes of the point and of the tenths, as fractions of the label's font size.
    float _commaScale = 0.8f;
    float _decimalScale = 0.6f;
    Engine::Ref<Engine::Text> _textView;
    Fraction _level;
};

}  // namespace Zentile
