#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Bytes.h"

/// The body of a command or its reply: a vector of 16 bytes, then the gzip stream of the text under
/// AES-256-CBC. It shares no code with the game's end, so that a mistake of either shows.
namespace Server::Envelope {

inline constexpr std::size_t kKeySize = 32;
/// The greatest length in bytes of a text that `Open` gives.
inline constexpr std::size_t kLongestText = 8 << 20;

/// Packs and enciphers the text, under a fresh vector unless one is given.
Engine::Bytes Seal(std::string_view text, Engine::ByteView key);
Engine::Bytes Seal(std::string_view text, Engine::ByteView key, Engine::ByteView iv);

/// The text in a body; none for a body that is cut, damaged, or made with another key.
std::optional<std::string> Open(Engine::ByteView body, Engine::ByteView key);

}  // namespace Server::Envelope
