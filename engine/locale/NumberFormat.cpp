/*
 * Writes numbers by working on their decimal digits. ToText first gets the number as plain decimal
 * text, ShapeOf turns the format into a Shape, and Decimal then shifts, rounds and lays out the
 * digits to fit it. Hexadecimal takes a path of its own, on the bits of the number. NaN, the
 * infinities and an empty format return before any Shape is made.
 */
#include "engine/locale/NumberFormat.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

namespace Engine::NumberFormat {
namespace {

struct Shape {
    std::size_t leastWholeDigits = 1;
    std::size_t leastDecimals = 0;
    std::size_t mostDecimals = 0;
    bool isGrouped = false;
    bool isPercent = false;
};

/// A number as its digits. Scaling and rounding them is exact, which doing so in binary is not.
class Decimal {
public:
    // Expects plain notation without an exponent. "-6.25" becomes the digits "625" with one whole
    // digit.
    explicit Decimal(std::string_view written) : _isNegative(written.starts_with('-')) {
        if (_isNegative) written.remove_prefix(1);
        _wholeDigits = std::min(written.find('.'), written.size());
        _digits = written;
        std::erase(_digits, '.');
    }

    std::string Show(const Shape& shape) && {
        // Moves the point two places, an exact multiplication by 100, and has to come before
        // rounding: 0.145 becomes 014.5, which "P0" rounds to 15.
        if (shape.isPercent) _wholeDigits += 2;
        Round(shape.mostDecimals);
        // Judged after rounding, so that -0.04 in "F1" gives "0.0" without a minus.
        const bool isZero = _digits.find_first_not_of('0') == std::string::npos;
        return (_isNegative && !isZero ? "-" : "") + Whole(shape) + Fraction(shape) +
               (shape.isPercent ? "%" : "");
    }

private:
    void Round(std::size_t decimals) {
        const std::size_t kept = _wholeDigits + decimals;
        // The first dropped digit alone decides; the sign plays no part, so halves go away from
        // zero.
        const bool roundsUp = kept < _digits.size() && _digits[kept] >= '5';
        _digits.resize(kept, '0');
        if (!roundsUp) return;
        // The extra zero gives a carry somewhere to go and ensures that a digit other than 9 is
        // found. 99.96 in "F1" is cut to "999", becomes "0999", then "1000", and reads 100.0.
        _digits.insert(0, 1, '0');
        ++_wholeDigits;
        const std::size_t raised = _digits.find_last_not_of('9');
        ++_digits[raised];
        std::fill(_digits.begin() + static_cast<std::ptrdiff_t>(raised) + 1, _digits.end(), '0');
    }

    std::string Whole(const Shape& shape) const {
        std::string whole = _digits.substr(0, _wholeDigits);
        // A whole part of zeros is erased entirely; the padding below then puts back as many as
        // the shape asks for.
        whole.erase(0, whole.find_first_not_of('0'));
        whole = fmt::format("{:0>{}}", whole, shape.leastWholeDigits);
        if (shape.isGrouped) {
            // Goes from right to left, so that commas already inserted do not shift the places
            // still to come: 1234567 gets one at 4, then one at 1.
            for (std::size_t end = whole.size(); end > 3;) whole.insert(end -= 3, ",");
        }
        return whole;
    }

    std::string Fraction(const Shape& shape) const {
        std::string fraction = _digits.substr(_wholeDigits);
        while (fraction.size() > shape.leastDecimals && fraction.ends_with('0')) fraction.pop_back();
        return fraction.empty() ? fraction : "." + fraction;
    }

    bool _isNegative;
    std::string _digits;
    std::size_t _wholeDigits = 0;
};

[[noreturn]] void Refuse(std::string_view format) {
    throw FormatError(fmt::format("'{}' is no format for this number", format));
}

/// The count behind the letter of a format such as "F2".
std::size_t Precision(std::string_view format, std::size_t unlessGiven) {
    if (format.size() == 1) return unlessGiven;
    // The narrow type limits the count to 255, and so the length of the text.
    const auto precision = ParseNumber<std::uint8_t>(format.substr(1));
    if (!precision) Refuse(format);
    return *precision;
}

/// A format drawn with placeholders, such as "#,0" or "0.0#".
Shape DrawnShape(std::string_view format) {
    if (format.find_first_not_of("#0,.") != std::string_view::npos) Refuse(format);
    const std::string_view whole = format.substr(0, format.find('.'));
    // The limit keeps substr within the format when there is no point.
    const std::string_view fraction = format.substr(std::min(whole.size() + 1, format.size()));
    return {.leastWholeDigits = static_cast<std::size_t>(std::ranges::count(whole, '0')),
            .leastDecimals = static_cast<std::size_t>(std::ranges::count(fraction, '0')),
            .mostDecimals = fraction.size(),
            .isGrouped = whole.find(',') != std::string_view::npos};
}

Shape ShapeOf(std::string_view format) {
    const std::string letter = ToLower(format.substr(0, 1));
    // "D" and "X" are handled earlier for whole numbers only, so for a real number they end up in
    // DrawnShape and are refused.
    if (letter != "f" && letter != "n" && letter != "p") return DrawnShape(format);
    const std::size_t decimals = Precision(format, 2);
    return {.leastDecimals = decimals,
            .mostDecimals = decimals,
            .isGrouped = letter != "f",
            .isPercent = letter == "p"};
}

std::string Hexadecimal(std::int64_t number, std::string_view format) {
    // Negative numbers that fit 32 bits are written in 32, so -1 gives FFFFFFFF; those further
    // down take all 64.
    const bool fits32Bits = number >= std::numeric_limits<std::int32_t>::min() && number < 0;
    const std::uint64_t bits =
        fits32Bits ? static_cast<std::uint32_t>(number) : static_cast<std::uint64_t>(number);
    const std::string digits = fmt::format("{:0>{}X}", bits, Precision(format, 1));
    return format.starts_with('x') ? ToLower(digits) : digits;
}

// Keeps the caller's type, because the shortest digits depend on it: 9.7f gives "9.7", but widened
// to double it would show the float's error.
template <class Real>
std::string RealToText(Real number, std::string_view format) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number > 0 ? "∞" : "-∞";

    // Room for the smallest double written out in full.
    char buffer[400];
    // Negative zero equals 0 and is replaced by it, which avoids "-0".
    const char* end =
        std::to_chars(buffer, std::end(buffer), number == 0 ? 0 : number, std::chars_format::fixed).ptr;
    const std::string_view shortest(buffer, end);
    return format.empty() ? std::string(shortest) : Decimal(shortest).Show(ShapeOf(format));
}

}  // namespace

std::string ToText(std::int64_t number, std::string_view format) {
    // The minus is handled as text from here on, so the least int64 never needs negating, which
    // would overflow.
    const std::string written = std::to_string(number);
    if (format.empty()) return written;
    const std::string letter = ToLower(format.substr(0, 1));
    if (letter == "x") return Hexadecimal(number, format);
    // At least one digit, so that "D0" still shows a zero.
    if (letter == "d")
        return Decimal(written).Show({.leastWholeDigits = std::max<std::size_t>(Precision(format, 1), 1)});
    return Decimal(written).Show(ShapeOf(format));
}

std::string ToText(float number, std::string_view format) {
    return RealToText(number, format);
}

std::string ToText(double number, std::string_view format) {
    return RealToText(number, format);
}

}  // namespace Engine::NumberFormat
