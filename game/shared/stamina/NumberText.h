#pragma once

#include <charconv>
#include <string_view>

namespace Zentile {

/// The whole number that a label reads; 0 when it reads anything else.
inline int NumberInText(std::string_view text) {
    int number = 0;
    const char* const last = text.data() + text.size();
    return std::from_chars(text.data(), last, number).ptr == last ? number : 0;
}

}  // namespace Zentile
