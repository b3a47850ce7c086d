/*
 * Converts between UTF-8 and code points by way of ICU's UTF-16 strings, and judges from the code
 * points whether a text shows anything.
 */
#include "engine/base/Utf8.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <cstdint>

namespace Engine::Utf8 {
namespace {

bool IsVisible(char32_t code) {
    // Separators, combining marks, control and format characters, and surrogates.
    constexpr std::uint32_t kInvisible =
        U_GC_Z_MASK | U_GC_M_MASK | U_GC_CC_MASK | U_GC_CF_MASK | U_GC_CS_MASK;
    // The standard counts this one among the symbols.
    constexpr char32_t kBrailleWithoutDots = U'\u2800';
    const auto character = static_cast<UChar32>(code);
    // The last test catches fillers that Unicode classes as letters, such as U+3164.
    return (U_GET_GC_MASK(character) & kInvisible) == 0 && code != kBrailleWithoutDots &&
           !u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

}  // namespace

std::u32string Decode(std::string_view text) {
    const auto units = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
    std::u32string codes;
    // A code point above U+FFFF takes two units, so the index moves by code points and not by one.
    for (int i = 0; i < units.length(); i = units.moveIndex32(i, 1)) codes.push_back(units.char32At(i));
    return codes;
}

std::string Encode(std::u32string_view text) {
    icu::UnicodeString units;
    for (const char32_t code : text) units.append(static_cast<UChar32>(code));
    std::string encoded;
    return units.toUTF8String(encoded);
}

bool IsBlank(std::string_view text) {
    // An empty text has no visible character either, and so counts as blank.
    return std::ranges::none_of(Decode(text), IsVisible);
}

}  // namespace Engine::Utf8
