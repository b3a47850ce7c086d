/*
 * Fixes the arithmetic of fractions that keep their terms as given: what is reduced and when, how
 * order differs from equality, and what happens at zero and at the ends of the 64-bit range.
 */
#include "core/util/Fraction.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Errors.h"

namespace Zentile {
namespace {

// `Reduce` works in place, so this changes a copy and returns it for use in the table below.
Fraction Reduced(Fraction fraction) {
    fraction.Reduce();
    return fraction;
}

TEST(Fraction, ReducesOnlyWhenAsked) {
    // Sums take the least common denominator: 1/6 + 1/3 is 1/6 + 2/6, left as 3/6. The step
    // operators move the numerator by one and do reduce: 95/10 becomes 96/10 and then 48/5.
    const std::pair<Fraction, std::string> cases[] = {
        {Fraction(95, 10), "95/10"},
        {Fraction(7), "7"},
        {Fraction(1, -2), "1/-2"},
        {Fraction(1, 2) + Fraction(1, 2), "2/2"},
        {Fraction(1, 6) + Fraction(1, 3), "3/6"},
        {Fraction(1, -2) + Fraction(1, 2), "0/2"},
        {Fraction(1, 4) - Fraction(5, 6), "-7/12"},
        {Fraction(1, 2) * Fraction(2, 3), "2/6"},
        {Fraction(1, 2) / Fraction(2, 3), "3/4"},
        {++Fraction(95, 10), "48/5"},
        {--Fraction(1, 2), "0"},
        {Reduced({3, -6}), "-1/2"},
        {Reduced({0, -5}), "0"},
        {Reduced({}), "0"},
    };
    for (const auto& [fraction, text] : cases) EXPECT_EQ(fraction.ToString(), text);
}

TEST(Fraction, OrdersBySizeButEqualsByTerms) {
    EXPECT_NE(Fraction(1, 2), Fraction(2, 4));
    // A comparison of 0 therefore does not mean that `==` holds.
    EXPECT_EQ(Fraction::Compare({1, 2}, {2, 4}), 0);
    EXPECT_LT(Fraction(1, -2), Fraction(0));
    EXPECT_LT(Fraction(95, 10), Fraction(10));
    EXPECT_LT(Fraction(), Fraction(1, 10));
    EXPECT_EQ(static_cast<double>(Fraction(95, 10)), 9.5);
}

TEST(Fraction, DivisorsAndMultiplesIgnoreSigns) {
    EXPECT_EQ(Fraction::GCD(0, 0), 0);
    EXPECT_EQ(Fraction::GCD(12, 0), 12);
    EXPECT_EQ(Fraction::GCD(-12, 18), 6);
    EXPECT_EQ(Fraction::LCM(-4, 6), 12);
    EXPECT_EQ(Fraction::LCM(1, 1), 1);
}

TEST(Fraction, RefusesADenominatorOfZero) {
    EXPECT_THROW(Fraction(1, 0), Engine::OutOfRangeError);
    // Dividing by 0/5 would put its numerator, 0, into the denominator.
    EXPECT_THROW(Fraction(1, 2) / Fraction(0, 5), Engine::OutOfRangeError);
}

TEST(Fraction, WrapsAroundAtTheEndsOfItsRange) {
    using Limits = std::numeric_limits<std::int64_t>;
    EXPECT_EQ(Fraction(Limits::max()) + 1, Fraction(Limits::min()));
    // The lowest value has no positive counterpart in 64 bits, so moving the sign up gives the
    // same number again.
    EXPECT_EQ(Reduced({Limits::min(), -1}), Fraction(Limits::min()));
}

}  // namespace
}  // namespace Zentile
