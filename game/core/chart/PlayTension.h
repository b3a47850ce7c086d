#pragma once

#include <algorithm>
#include <cstdint>

namespace Zentile {

/// The gauge that good judgements fill and bad ones drain. What it holds at the end is the play's bonus.
class PlayTension {
public:
    static constexpr int Capacity = 1024;

    constexpr PlayTension() = default;
    /// A gauge that holds `value`, clamped into 0 to `Capacity`.
    constexpr explicit PlayTension(std::int64_t value)
        : _value(static_cast<int>(std::clamp<std::int64_t>(value, 0, Capacity))) {}

    constexpr int Value() const { return _value; }
    constexpr double Ratio() const { return static_cast<double>(_value) / Capacity; }

    /// The gauge after a judgement worth `delta`. A chart of fewer than `Capacity` points takes larger steps,
    /// so that it can fill the gauge too; one without points never moves it.
    [[nodiscard]] constexpr PlayTension Add(int delta, int judgePointCount) const {
        if (judgePointCount == 0) return *this;
        const std::int64_t size = delta < 0 ? -std::int64_t{delta} : delta;
        const std::int64_t step = std::max(size * Capacity / judgePointCount, size);
        return PlayTension(delta < 0 ? _value - step : _value + step);
    }

    bool operator==(const PlayTension&) const = default;

private:
    int _value = 0;
};

}  // namespace Zentile
