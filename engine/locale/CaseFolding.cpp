/*
 * Folds one code point at a time with ICU's simple folding, so "ß" stays one character instead of
 * becoming "ss".
 */
#include "engine/locale/CaseFolding.h"

#include <unicode/uchar.h>

#include "engine/base/Utf8.h"

namespace Engine {

std::string FoldCase(std::string_view text) {
    std::u32string characters = Utf8::Decode(text);
    for (char32_t& character : characters)
        character = static_cast<char32_t>(u_foldCase(static_cast<UChar32>(character), U_FOLD_CASE_DEFAULT));
    return Utf8::Encode(characters);
}

}  // namespace Engine
