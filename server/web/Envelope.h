#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Bytes.h"

/// The body of a command or its reply: a vector of 16 bytes, then the gzip stream of the text under
/// AES-256-CBC. It shares no code with the game's end, so that a mistake of either shows.
namespace Server::Envelope {

inline constexpr std::size_t kKeySize = 32;
/// No text that opens is longer.
inline constexpr std::size_t kLongestText = 8 << 20;

/// Under a fresh vector.
Engine::Bytes Seal(std::string_view text, Engine::ByteView key);
Engine::Bytes Seal(std::string_view text, Engine::ByteView key, Engine::ByteView iv);

/// None for a body that is cut, damaged, or made with another key.
std::optional<std::string> Open(Engine::ByteView body, Engine::ByteView key);

}  // namespace Server::Envelope
