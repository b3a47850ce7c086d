#include "engine/base/Utf8.h"

#include <unicode/unistr.h>

namespace Engine::Utf8 {

std::u32string Decode(std::string_view text) {
    const auto units = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
    std::u32string codes;
    for (int i = 0; i < units.length(); i = units.moveIndex32(i, 1)) codes.push_back(units.char32At(i));
    return codes;
}

std::string Encode(std::u32string_view text) {
    icu::UnicodeString units;
    for (const char32_t code : text) units.append(static_cast<UChar32>(code));
    std::string encoded;
    return units.toUTF8String(encoded);
}

}  // namespace Engine::Utf8
