/*
 * Moves a shown integer toward its target in a straight line over a span of game time. A new
 * target or duration starts a span at the latest frame's time, from the number now shown. Each
 * frame then works out the number for its time and rewrites the label only when the integer
 * differs.
 */
#include "ui/text/SmoothCounter.h"

#include <cmath>

#include "core/util/Debug.h"
#include "engine/base/Approximately.h"
#include "engine/content/Registration.h"
#include "engine/time/Time.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SmoothCounter> registration;
}

void SmoothCounter::Describe(Fields& fields) {
    fields.Optional("value", _value);
    fields.Optional("effectDuration", _effectDuration);
}

void SmoothCounter::SetValue(int value) {
    _value = value;
    Reset(_effectDuration);
}

void SmoothCounter::Reset(float duration) {
    _baseValue = _displayed;
    _playSpan = {_currentTime, _currentTime + duration};
}

void SmoothCounter::SetImmediately(int value) {
    _value = value;
    // The number is shown before the reset, since `Reset` takes the shown one as its base.
    SetDisplayedValue(value);
    Reset(0);
}

void SmoothCounter::SetDisplayedValue(int value) {
    _label->SetText(std::to_string(value));
    _displayed = value;
}

void SmoothCounter::Start() {
    _baseValue = _displayed;
    _currentTime = Time::Game();
}

void SmoothCounter::Update() {
    _currentTime = Time::Game();
    if (const int next = ValueAt(_currentTime); next != _displayed) SetDisplayedValue(next);
}

int SmoothCounter::ValueAt(double time) const {
    if (Time::HasPassed(_playSpan.Max, time)) return _value;
    const auto part = static_cast<float>((time - _playSpan.Min) / (_playSpan.Max - _playSpan.Min));
    // In 64 bits the distance cannot overflow: from -2000000000 to 2000000000 it is 4000000000.
    const auto way = static_cast<float>(std::int64_t{_value} - _baseValue);
    if (Approximately(part * way, 0) && _baseValue == _displayed && _displayed != _value)
        Debug::Log("[Smooth Counter] {0} is not {1} ({2} - {3})", _displayed, _value, _playSpan.Min,
                   _playSpan.Max);
    // Halves go to the even neighbour.
    return static_cast<int>(_baseValue + std::llrint(part * way));
}

}  // namespace Zentile
