/*
 * Writes a chart's level as text: a plain whole number below 9, and from 9 on with one decimal,
 * whose point and digit have sizes of their own.
 */
#include "ui/mark/PlayLevelLabel.h"

#include <cmath>

#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<PlayLevelLabel> registration;

constexpr std::int64_t kFirstLevelWithTenths = 9;

struct LevelDigits {
    std::int64_t whole = 0;
    std::int64_t tenths = 0;
};

LevelDigits DigitsOf(Fraction level) {
    if (level.Denominator == 0) return {};
    // Tenths are split in whole numbers, free of rounding: 97/10 gives 9 and 7. Other fractions
    // are rounded, so 28/3 gives 9 and 3.
    if (level.Denominator == 10) return {level.Numerator / 10, level.Numerator % 10};

    const double value = static_cast<double>(level);
    const auto whole = static_cast<std::int64_t>(std::floor(value));
    const std::int64_t tenths = std::llrint((value - static_cast<double>(whole)) * 10);
    // 9.97 is 10.0, and not 9.10.
    if (tenths == 10 && whole >= kFirstLevelWithTenths) return {whole + 1, 0};
    // Below 9 the tenths may be 10 here: 8.97 gives 8 and 10, and `SetLevel` writes just 8.
    return {whole, tenths};
}

}  // namespace

void PlayLevelLabel::Describe(Fields& fields) {
    fields.Optional("commaScale", _commaScale);
    fields.Optional("decimalScale", _decimalScale);
}

void PlayLevelLabel::SetLevel(Fraction level) {
    _level = level;
    const auto [whole, tenths] = DigitsOf(level);
    if (whole < kFirstLevelWithTenths) return _textView->SetText(std::to_string(whole));
    // The size tags take effect only in rich text.
    _textView->SetRich(true);
    _textView->SetText(
        Formatter::Format("{0}<size={1:P0}>.<size={2:P0}>{3}", whole, _commaScale, _decimalScale, tenths));
}

}  // namespace Zentile
