#pragma once

#include <string>
#include <string_view>

namespace Engine::Utf8 {

/// The code points of a UTF-8 text. Each broken sequence becomes the replacement character.
std::u32string Decode(std::string_view text);

std::string Encode(std::u32string_view text);

/// Whether a reader sees nothing of the text: it is empty, or has only white space of whatever width,
/// characters without a shape, and accents without a letter.
bool IsBlank(std::string_view text);

}  // namespace Engine::Utf8
