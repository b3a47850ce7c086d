#pragma once

#include "engine/text/Text.h"

namespace Zentile {

/// Counts the number in the text beside it to a new value at an even pace, by game time. Place
/// "Ui/Texts/Counter.template".
class SmoothCounter final : public Engine::Component {
public:
    /// The value at which the count ends.
    int Value() const { return _value; }
    /// Counts from the shown number to `value`, over `effectDuration` seconds.
    void SetValue(int value);
    /// Counts the rest of the way over that many seconds.
    void Reset(float duration);
    /// Shows the value at once, and ends any count.
    void SetImmediately(int value);

    int DisplayedValue() const { return _displayed; }
    /// Shows that number now. Unless it equals `Value`, the count goes on from the next frame.
    void SetDisplayedValue(int value);

    void Describe(Engine::Fields& fields) override;

private:
    /// When a count begins and ends, in seconds of game time.
    struct Span {
        double Min = 0;
        double Max = 0;
    };

    void AddNeeded(Engine::Object& object) override { _label = object.GetOrAdd<Engine::Text>(); }
    void Start() override;
    void Update() override;

    int ValueAt(double time) const;

    Engine::Ref<Engine::Text> _label;
    int _value = 0;
    int _baseValue = 0;
    float _effectDuration = 1;
    Span _playSpan;
    /// The game time of the latest frame in which the counter ran. A count begun while it was hidden is thus
    /// over when it returns.
    double _currentTime = 0;
    int _displayed = 0;
};

}  // namespace Zentile
