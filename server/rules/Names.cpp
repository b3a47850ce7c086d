/*
 * Checks texts by their decoded characters; `IsName` adds its conditions to those of `IsRemark`.
 */
#include "server/rules/Names.h"

#include <algorithm>

#include "engine/base/Utf8.h"

using namespace Engine;

namespace Server {

bool IsRemark(std::string_view text, std::size_t longest) {
    const std::u32string characters = Utf8::Decode(text);
    const auto isControl = [](char32_t c) { return (c < 0x20 && c != '\n') || (c >= 0x7F && c < 0xA0); };
    // The length counts characters, not bytes: three kana count as 3, though they take nine bytes.
    // An empty text passes.
    return characters.size() <= longest && Utf8::Encode(characters) == text &&
           std::ranges::none_of(characters, isControl);
}

bool IsName(std::string_view text, std::size_t longest) {
    return IsRemark(text, longest) && !Utf8::IsBlank(text) && text.find('\n') == std::string_view::npos;
}

}  // namespace Server
