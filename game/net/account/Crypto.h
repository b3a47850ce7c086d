#pragma once

#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"

/// The cipher of the account and policy files: AES-256 in CBC mode with PKCS7 padding, whose key and vector
/// are derived from a password and a salt (PBKDF2, HMAC-SHA1, 1,000 rounds) and never stored.
namespace Net::Crypto {

Engine::Bytes Encrypt(Engine::ByteView plain, std::string_view pass, std::string_view salt);
Engine::Result<Engine::Bytes> Decrypt(Engine::ByteView enciphered, std::string_view pass,
                                      std::string_view salt);

/// The salt for a text: whole copies of it until there are eight characters or more. Throws `ArgumentError`
/// when the text is empty.
Engine::Bytes MakeSalt(std::string_view text);

}  // namespace Net::Crypto
