#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace Zentile {

/// The whole number that a label reads; none when it reads anything else.
inline std::optional<int> TryNumberInText(std::string_view text) {
    int number = 0;
    const char* const last = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), last, number);
    if (error != std::errc() || stop != last) return std::nullopt;
    return number;
}

/// The whole number that a label reads; 0 when it reads anything else.
inline int NumberInText(std::string_view text) {
    return TryNumberInText(text).value_or(0);
}

}  // namespace Zentile
