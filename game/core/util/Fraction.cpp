/*
 * Does exact arithmetic on 64-bit ratios. The helpers add and multiply as unsigned numbers, so
 * overflow wraps, and the operators build on them. A comparison is a subtraction, which is itself
 * a sum over the least common multiple, so all three treat a zero denominator alike. Results stay
 * unreduced except after a step up or down.
 */
#include "core/util/Fraction.h"

#include <fmt/core.h>

#include <algorithm>
#include <numeric>

#include "core/util/MathOperation.h"
#include "engine/base/Errors.h"

namespace Zentile {
namespace {

// The arithmetic is unsigned, because the numbers come from the server and signed overflow is undefined.
std::int64_t Sum(std::uint64_t a, std::uint64_t b) {
    return static_cast<std::int64_t>(a + b);
}

std::int64_t Product(std::uint64_t a, std::uint64_t b) {
    return static_cast<std::int64_t>(a * b);
}

// The most negative value comes out of `Abs` unchanged, and the cast makes it 2^63, its true size.
std::uint64_t Magnitude(std::int64_t value) {
    return static_cast<std::uint64_t>(MathOperation::Abs(value));
}

// The most negative value divided by -1 would overflow, so that divisor becomes a wrapping
// multiplication.
std::int64_t Quotient(std::int64_t dividend, std::int64_t divisor) {
    return divisor == -1 ? Product(dividend, -1) : dividend / divisor;
}

Fraction ZeroIfUndefined(Fraction fraction) {
    return fraction.Denominator == 0 ? Fraction(0) : fraction;
}

std::int64_t NumeratorOver(std::int64_t multiple, Fraction fraction) {
    return Product(Quotient(multiple, fraction.Denominator), fraction.Numerator);
}

}  // namespace

Fraction::Fraction(std::int64_t numerator, std::int64_t denominator)
    : Numerator(numerator), Denominator(denominator) {
    if (denominator == 0) throw Engine::OutOfRangeError("分母に0を指定できません");
}

// When the larger size is 1 the smaller is returned, so 0 and 1 give 0, a case that `Reduce`
// handles.
std::int64_t Fraction::GCD(std::int64_t lhs, std::int64_t rhs) {
    const auto [smaller, larger] = std::minmax({Magnitude(lhs), Magnitude(rhs)});
    return static_cast<std::int64_t>(larger == 1 ? smaller : std::gcd(larger, smaller));
}

std::int64_t Fraction::LCM(std::int64_t lhs, std::int64_t rhs) {
    if (lhs == 0 || rhs == 0) return 0;
    // Dividing first keeps the intermediate small: 6 and 4 give 6 / 2 * 4 = 12.
    return Product(Magnitude(lhs) / Magnitude(GCD(lhs, rhs)), Magnitude(rhs));
}

std::int64_t Fraction::Compare(Fraction lhs, Fraction rhs) {
    // Short of wrapping, the common denominator is positive, so the numerator carries the sign of
    // the difference: 95/10 against 19/2 gives 95 - 95 = 0.
    return (lhs - rhs).Numerator;
}

void Fraction::Reduce() {
    const std::int64_t divisor = GCD(Numerator, Denominator);
    // Both 0/0 and 0/1 arrive here, and dividing by 0 must be avoided; they end as 0/1.
    if (divisor == 0) {
        *this = 0;
        return;
    }
    // 95/-10 has the divisor 5 and becomes -19/2.
    const int sign = Denominator < 0 ? -1 : 1;
    Numerator = Product(Numerator / divisor, sign);
    Denominator = Product(Denominator / divisor, sign);
}

std::string Fraction::ToString() const {
    return Denominator == 1 ? std::to_string(Numerator) : fmt::format("{}/{}", Numerator, Denominator);
}

Fraction operator+(Fraction lhs, Fraction rhs) {
    lhs = ZeroIfUndefined(lhs);
    rhs = ZeroIfUndefined(rhs);
    const std::int64_t multiple = Fraction::LCM(lhs.Denominator, rhs.Denominator);
    // 95/10 + 1/2 gives (95 + 5)/10 and stays 100/10.
    return {Sum(NumeratorOver(multiple, lhs), NumeratorOver(multiple, rhs)), multiple};
}

Fraction operator*(Fraction lhs, Fraction rhs) {
    return {Product(lhs.Numerator, rhs.Numerator), Product(lhs.Denominator, rhs.Denominator)};
}

Fraction operator/(Fraction lhs, Fraction rhs) {
    return {Product(lhs.Numerator, rhs.Denominator), Product(lhs.Denominator, rhs.Numerator)};
}

// Changes a copy because the two-argument constructor would throw for 0/0, which a subtraction may
// negate before `+` replaces it.
Fraction Fraction::operator-() const {
    Fraction negated = *this;
    negated.Numerator = Product(Numerator, -1);
    return negated;
}

Fraction& Fraction::operator++() {
    Numerator = Sum(Numerator, 1);
    Reduce();
    return *this;
}

Fraction& Fraction::operator--() {
    Numerator = Sum(Numerator, -1);
    Reduce();
    return *this;
}

}  // namespace Zentile
