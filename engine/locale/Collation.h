#pragma once

#include <compare>
#include <string_view>

/// The order in which people expect texts, not that of their bytes: "a" before "B", kana by their sound
/// whichever script they are in. It is Japanese on every device. Any thread may call these.
namespace Engine::Collation {

std::weak_ordering Compare(std::string_view a, std::string_view b);

/// A comparator for the sorting algorithms.
inline bool Precedes(std::string_view a, std::string_view b) {
    return Compare(a, b) < 0;
}

}  // namespace Engine::Collation
