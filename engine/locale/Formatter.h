#pragma once

#include <concepts>
#include <span>
#include <string>
#include <variant>

#include "engine/time/DateTime.h"

/// Fills patterns that are only known at run time, such as those of content files. The language is Japanese
/// on every device. Patterns written in the code are better served by `fmt`, which checks them when
/// compiling.
///
/// | value | formats |
/// |---|---|
/// | number | none (as short as reads back the same), `F2`, `N0`, `P1`, `#,0`, `00`, `0.0#` |
/// | whole number | also `D4`, `X`, `x2` |
/// | date | none, `g`, or fields among other text: `yyyy yy MM M dd d ddd dddd HH H hh h mm m ss s fff` |
/// | duration | fields: `d hh h mm m ss s fff`, without the sign and without what the larger units hold |
///
/// In dates and durations a backslash or single quotes keep letters from being fields. Halves round away from
/// zero, judged by the number as it is written: 2.675 gives 2.68. A format that does not suit its value
/// throws `FormatError`; texts ignore theirs.
namespace Engine::Formatter {

struct Duration {
    double seconds = 0;
};

struct Argument {
    Argument(std::integral auto number) : value(static_cast<std::int64_t>(number)) {}
    Argument(float number) : value(number) {}
    Argument(double number) : value(number) {}
    Argument(std::string_view text) : value(text) {}
    Argument(const std::string& text) : value(std::string_view(text)) {}
    Argument(const char* text) : value(std::string_view(text)) {}
    /// A date is shown in its own offset from UTC.
    Argument(DateTime date) : value(date) {}
    Argument(Duration duration) : value(duration) {}

    /// A text is borrowed.
    std::variant<std::int64_t, float, double, std::string_view, DateTime, Duration> value;
};

/// Formats one value: `ToText(date, "yyyy/M/d")`.
std::string ToText(const Argument& argument, std::string_view format = {});

/// Replaces each `{0}` or `{0:F1}` by that argument, or by nothing when there is none. Doubled braces give
/// one; a brace that opens no such place stays as it is.
std::string FormatList(std::string_view pattern, std::span<const Argument> arguments);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    return FormatList(pattern, std::initializer_list<Argument>{values...});
}

}  // namespace Engine::Formatter
