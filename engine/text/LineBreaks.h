#pragma once

#include <string_view>
#include <vector>

namespace Engine {

/// For each character, whether a line may begin with it, by the strict Japanese rules: between words and
/// between kana or kanji, but not before a closing mark, a small kana or a long vowel, nor after an opening
/// mark.
std::vector<bool> FindLineBreaks(std::u32string_view text);

}  // namespace Engine
