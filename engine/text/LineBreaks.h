#pragma once

#include <string_view>
#include <vector>

namespace Engine {

enum class LineBreaks {
    /// The strict Japanese rules: between words and between kana or kanji, but not before a closing mark, a
    /// small kana or a long vowel, nor after an opening mark.
    Allowed,
    /// Of those, only the ones between two phrases, where a reader would pause.
    BetweenPhrases,
};

/// For each character, whether a line may begin with it.
std::vector<bool> FindLineBreaks(std::u32string_view text, LineBreaks kind);

}  // namespace Engine
