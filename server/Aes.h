#pragma once

#include <optional>

#include "engine/base/Bytes.h"

/// AES in CBC mode with PKCS7 padding, under a key of 16 or 32 bytes and a vector of one block.
namespace Server::Aes {

inline constexpr std::size_t kBlockSize = 16;

Engine::Bytes Encipher(Engine::ByteView plain, Engine::ByteView key, Engine::ByteView iv);
/// The plain bytes; none when the length or the padding is wrong.
std::optional<Engine::Bytes> Decipher(Engine::ByteView enciphered, Engine::ByteView key, Engine::ByteView iv);

}  // namespace Server::Aes
