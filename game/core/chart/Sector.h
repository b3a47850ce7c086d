#pragma once

#include <compare>
#include <cstdint>

namespace Zentile {

/// A time or a length in a chart, as a whole number of ticks of 1/300 s.
///
/// The conversions work in single precision and round as told at each: the judge's windows begin and end
/// where they say. No operation fails, whatever a chart holds: integer arithmetic wraps around, and a real
/// result beyond 32 bits stops at the nearest end of the range.
class Sector {
public:
    /// Ticks per second.
    static constexpr float denominator = 300;
    static const Sector Zero;

    constexpr Sector() = default;
    constexpr explicit Sector(int sector) : _sector(sector) {}

    /// The ticks nearest to a time in seconds; a half is rounded to even.
    static Sector FromSecond(float second);
    /// The ticks in a time in ms. It truncates, so it does not always undo `MillisecondTime`: 155 ticks are
    /// 516 ms, which are 154 ticks.
    static Sector FromMillisecond(std::int64_t millisecond);

    constexpr int Value() const { return _sector; }
    /// The time in seconds.
    constexpr float Time() const { return static_cast<float>(_sector) / denominator; }
    /// The time in milliseconds, truncated toward zero.
    constexpr std::int64_t MillisecondTime() const {
        return static_cast<std::int64_t>(static_cast<float>(Wide() * 1000) / denominator);
    }
    constexpr Sector Absolute() const { return _sector < 0 ? Wrapped(-Wide()) : *this; }

    auto operator<=>(const Sector&) const = default;

    constexpr Sector operator+(Sector other) const { return Wrapped(Wide() + other._sector); }
    constexpr Sector operator-(Sector other) const { return Wrapped(Wide() - other._sector); }
    constexpr Sector operator*(int factor) const { return Wrapped(Wide() * factor); }
    /// The quotient is truncated toward zero. Dividing by 0 gives 0.
    constexpr Sector operator/(int divisor) const {
        return divisor == 0 ? Sector() : Wrapped(Wide() / divisor);
    }
    /// The remainder has the sign of this sector. The remainder by 0 is the sector itself.
    constexpr Sector operator%(int divisor) const { return divisor == 0 ? *this : Wrapped(Wide() % divisor); }

    /// The product with a real number and the quotient by one both round half to even.
    Sector operator*(float factor) const;
    Sector operator/(float divisor) const;

    friend constexpr Sector operator*(int factor, Sector sector) { return sector * factor; }
    friend Sector operator*(float factor, Sector sector) { return sector * factor; }

private:
    constexpr std::int64_t Wide() const { return _sector; }
    static constexpr Sector Wrapped(std::int64_t ticks) { return Sector(static_cast<int>(ticks)); }

    int _sector = 0;
};

inline constexpr Sector Sector::Zero{};

}  // namespace Zentile
