/*
 * Small text helpers. Some return a new string, while trimming, removing the mark and splitting
 * return views that last only as long as the caller's text.
 */
#include "engine/base/Strings.h"

#include "engine/base/Utf8.h"

namespace Engine {

std::string ToLower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) {
        // The bytes of a multi-byte UTF-8 character are all above 'Z', so they pass unchanged.
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return lower;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    const std::size_t first = text.find_first_not_of(blanks);
    if (first == text.npos) return {};
    // For "  ab " the first is 2 and the last 3, which gives a length of 2.
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string_view WithoutByteOrderMark(std::string_view text) {
    constexpr std::string_view kMark = "\xEF\xBB\xBF";
    return text.starts_with(kMark) ? text.substr(kMark.size()) : text;
}

std::string DigitsIn(std::string_view text) {
    std::string digits;
    for (char32_t character : Utf8::Decode(text)) {
        // Moves full-width digits onto the ASCII ones, so that '３' passes the next test as '3'.
        if (character >= U'０' && character <= U'９') character -= U'０' - U'0';
        if (character >= U'0' && character <= U'9') digits += static_cast<char>(character);
    }
    return digits;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    // "a,,b" gives "a", "" and "b". What follows the last separator is added after the loop, so an
    // empty text gives one empty part.
    for (std::size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) {
        parts.push_back(text.substr(0, end));
    }
    parts.push_back(text);
    return parts;
}

}  // namespace Engine
