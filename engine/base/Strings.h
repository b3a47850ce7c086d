#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Changes ASCII letters only, so it is safe on UTF-8 and the same in every language.
std::string ToLower(std::string_view text);

/// The text without ASCII white space at either end.
std::string_view Trim(std::string_view text);

/// The text without the mark with which some editors begin a UTF-8 file.
std::string_view WithoutByteOrderMark(std::string_view text);

/// Only the digits of the text, as 0 to 9. Japanese input methods type them in full width.
std::string DigitsIn(std::string_view text);

/// The stretches between separators, empty ones too. They point into `text`.
std::vector<std::string_view> Split(std::string_view text, char separator);

/// The number that the text spells; none unless the whole text is one decimal number that fits a `Number`.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    Number number{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    if (error != std::errc{} || stop != end) return std::nullopt;
    return number;
}

}  // namespace Engine
