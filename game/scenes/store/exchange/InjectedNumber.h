#pragma once

#include <charconv>

#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// The whole number that a label shows for that key; none when it shows something else.
inline std::optional<int> InjectedNumber(const TextInjectContainer& label, std::string_view key) {
    const std::string text = label.Get(key).value_or("");
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace Zentile
