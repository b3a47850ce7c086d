#pragma once

#include <string>
#include <string_view>

namespace Engine::Utf8 {

/// The code points of a UTF-8 text. Each broken sequence becomes the replacement character.
std::u32string Decode(std::string_view text);

std::string Encode(std::u32string_view text);

}  // namespace Engine::Utf8
