/*
 * Turns a value and a format into text, and fills the numbered places of a pattern with such
 * texts. FormatList walks the pattern once and hands each place to ToText, which picks a Show
 * overload by the type the variant holds. Numbers go on to NumberFormat. Dates and durations go
 * through FillFields, which cuts the format into runs and asks DateField or DurationField for the
 * text of each.
 */
#include "engine/locale/Formatter.h"

#include <fmt/core.h>
#include <unicode/dtfmtsym.h>

#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"
#include "engine/locale/NumberFormat.h"

namespace Engine::Formatter {
namespace {

std::string WeekdayName(int weekday, icu::DateFormatSymbols::DtWidthType width) {
    static const icu::DateFormatSymbols kSymbols = [] {
        UErrorCode status = U_ZERO_ERROR;
        icu::DateFormatSymbols symbols(icu::Locale::getJapanese(), status);
        if (U_FAILURE(status)) throw Error(std::string("no weekday names: ") + u_errorName(status));
        return symbols;
    }();
    int count = 0;
    std::string name;
    // ICU leaves entry 0 unused and UCAL_SUNDAY is 1, so weekday must count from 0 for Sunday.
    return kSymbols.getWeekdays(count, icu::DateFormatSymbols::FORMAT, width)[UCAL_SUNDAY + weekday]
        .toUTF8String(name);
}

std::string Padded(std::int64_t number, std::size_t digits) {
    return fmt::format("{:0{}}", number, digits);
}

std::string SecondFraction(int milliseconds, std::size_t digits) {
    // Pads to three digits first, because cutting or extending on the right then keeps each
    // digit's worth: 40 ms is "040", which gives "04" for two digits. Surplus digits are cut, not
    // rounded.
    std::string fraction = Padded(milliseconds, 3);
    fraction.resize(digits, '0');
    return fraction;
}

/// Copies `format`, asking `field` for the text of each run of one character.
std::string FillFields(std::string_view format, auto field) {
    std::string text;
    while (!format.empty()) {
        std::size_t length = 0;
        if (format.front() == '\\') {
            // Empty when the backslash comes last; the limit on remove_prefix below covers the
            // missing character.
            text += format.substr(1, 1);
            length = 2;
        } else if (format.front() == '\'') {
            // Without a closing quote the count stays huge, so the whole rest of the format is
            // copied as it is.
            const std::string_view quoted = format.substr(1, format.find('\'', 1) - 1);
            text += quoted;
            length = quoted.size() + 2;
        } else {
            // Runs are of bytes. A character such as "ま" is passed on in pieces, which the default
            // case of the field functions returns unchanged, so it comes out whole.
            const std::string_view run = format.substr(0, format.find_first_not_of(format.front()));
            text += field(run);
            length = run.size();
        }
        format.remove_prefix(std::min(length, format.size()));
    }
    return text;
}

std::string DateField(const CivilTime& time, std::string_view run) {
    const std::size_t width = run.size();
    switch (run.front()) {
        case 'y': return Padded(width <= 2 ? time.year % 100 : time.year, width);
        case 'M': return Padded(time.month, width);
        case 'd':
            if (width <= 2) return Padded(time.day, width);
            return WeekdayName(time.Weekday(), width == 3 ? icu::DateFormatSymbols::ABBREVIATED
                                                          : icu::DateFormatSymbols::WIDE);
        case 'H': return Padded(time.hour, width);
        // Maps 0 to 12 and 13 to 23 onto 1 to 11: hour 0 gives 11 % 12 + 1 = 12, hour 14 gives 25
        // % 12 + 1 = 2.
        case 'h': return Padded((time.hour + 11) % 12 + 1, width);
        case 'm': return Padded(time.minute, width);
        case 's': return Padded(time.second, width);
        case 'f': return SecondFraction(time.millisecond, width);
        default: return std::string(run);
    }
}

std::string DurationField(std::int64_t milliseconds, std::string_view run) {
    // Drops the part below a second, which only the 'f' field shows: 299.9 seconds reads as 04:59,
    // not 05:00.
    const std::int64_t seconds = milliseconds / 1000;
    switch (run.front()) {
        case 'd': return Padded(seconds / (24 * 3600), run.size());
        case 'h': return Padded(seconds / 3600 % 24, run.size());
        case 'm': return Padded(seconds / 60 % 60, run.size());
        case 's': return Padded(seconds % 60, run.size());
        case 'f': return SecondFraction(static_cast<int>(milliseconds % 1000), run.size());
        default: return std::string(run);
    }
}

std::string Show(std::string_view text, std::string_view) {
    return std::string(text);
}

std::string Show(DateTime date, std::string_view format) {
    if (format.empty()) format = "yyyy/MM/dd H:mm:ss";
    if (format == "g") format = "yyyy/MM/dd H:mm";
    return FillFields(format, [time = date.Civil()](std::string_view run) { return DateField(time, run); });
}

std::string Show(Duration duration, std::string_view format) {
    // The sign is lost here. Rounding to whole milliseconds keeps a product just below its decimal
    // value from losing one.
    const std::int64_t milliseconds = std::llround(std::abs(duration.seconds) * 1000);
    return FillFields(format.empty() ? "hh:mm:ss" : format,
                      [=](std::string_view run) { return DurationField(milliseconds, run); });
}

// Takes the integer, float and double alternatives; for the others the plain overloads above win
// over this template.
std::string Show(auto number, std::string_view format) {
    return NumberFormat::ToText(number, format);
}

struct Place {
    std::size_t index = 0;
    std::string_view format;
    /// The length of the place in the pattern, with its braces.
    std::size_t length = 0;
};

std::optional<Place> PlaceAtStart(std::string_view pattern) {
    if (!pattern.starts_with('{')) return std::nullopt;
    const std::size_t close = pattern.find('}');
    if (close == std::string_view::npos) return std::nullopt;
    // The first closing brace ends the place, so a format cannot contain one. "{0:F1}" gives index
    // 0, format "F1" and length 6.
    const std::string_view inside = pattern.substr(1, close - 1);
    const std::string_view number = inside.substr(0, inside.find(':'));
    const auto index = ParseNumber<std::size_t>(number);
    if (!index) return std::nullopt;
    // Without a colon the number fills all of the inside, and the limit keeps substr from throwing
    // past its end.
    return Place{*index, inside.substr(std::min(number.size() + 1, inside.size())), close + 1};
}

}  // namespace

std::string ToText(const Argument& argument, std::string_view format) {
    return std::visit([=](auto value) { return Show(value, format); }, argument.value);
}

std::string FormatList(std::string_view pattern, std::span<const Argument> arguments) {
    std::string text;
    while (!pattern.empty()) {
        if (const std::optional<Place> place = PlaceAtStart(pattern)) {
            if (place->index < arguments.size()) text += ToText(arguments[place->index], place->format);
            pattern.remove_prefix(place->length);
        } else {
            text += pattern.front();
            // Reached only when no place starts here. In "{{0}}" the inside reads "{0", which is
            // no number, so the doubled brace gives one.
            pattern.remove_prefix(pattern.starts_with("{{") || pattern.starts_with("}}") ? 2 : 1);
        }
    }
    return text;
}

}  // namespace Engine::Formatter
