#pragma once

#include <compare>
#include <cstdint>
#include <string>

namespace Zentile {

/// An exact ratio; chart levels are held as tenths, such as 95/10. Only `Reduce`, `++` and `--` reduce it, so
/// 1/2 and 2/4 are of one size (neither is `<` the other) yet not `==`. Arithmetic wraps around at 64 bits.
struct Fraction {
    std::int64_t Numerator = 0;
    std::int64_t Denominator = 0;

    /// 0/0, the level of a missing chart. Comparisons and sums take a denominator of 0 for the number 0.
    constexpr Fraction() = default;
    constexpr Fraction(std::int64_t whole) : Numerator(whole), Denominator(1) {}
    /// Throws `OutOfRangeError` for a denominator of 0, as do `*` and `/` when they come to one.
    Fraction(std::int64_t numerator, std::int64_t denominator);

    static std::int64_t GCD(std::int64_t lhs, std::int64_t rhs);
    static std::int64_t LCM(std::int64_t lhs, std::int64_t rhs);
    /// Negative, zero or positive as `lhs` is smaller than `rhs`, of the same size, or larger.
    static std::int64_t Compare(Fraction lhs, Fraction rhs);

    /// Reduces the fraction to lowest terms, with the sign in the numerator.
    void Reduce();
    /// The fraction as text: "95/10", or "7" when the denominator is 1.
    std::string ToString() const;
    explicit operator double() const {
        return static_cast<double>(Numerator) / static_cast<double>(Denominator);
    }

    bool operator==(const Fraction&) const = default;
    friend std::weak_ordering operator<=>(Fraction lhs, Fraction rhs) { return Compare(lhs, rhs) <=> 0; }

    /// Sums and differences are over the least common multiple of the denominators.
    friend Fraction operator+(Fraction lhs, Fraction rhs);
    friend Fraction operator-(Fraction lhs, Fraction rhs) { return lhs + -rhs; }
    friend Fraction operator*(Fraction lhs, Fraction rhs);
    friend Fraction operator/(Fraction lhs, Fraction rhs);
    Fraction operator+() const { return *this; }
    Fraction operator-() const;
    /// These step the numerator, not the value: 95/10 becomes 48/5.
    Fraction& operator++();
    Fraction& operator--();
};

}  // namespace Zentile
