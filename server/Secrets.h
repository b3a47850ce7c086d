#pragma once

#include <string>
#include <string_view>

#include "engine/base/Bytes.h"

/// What cannot be guessed, and how it is kept. Texts are in lower-case hexadecimal digits.
namespace Server::Secrets {

Engine::Bytes RandomBytes(std::size_t count);
/// A random number from 0 to `limit` - 1.
std::size_t RandomBelow(std::size_t limit);

std::string NewToken();
/// A random id in the 8-4-4-4-12 form.
std::string NewGuid();

/// A quick digest, for tokens, which are too long to be guessed by trying.
std::string Digest(std::string_view text);
/// A salted and deliberately slow digest, for passphrases, which could be guessed by trying.
std::string SlowDigest(std::string_view passphrase, std::string_view salt);

}  // namespace Server::Secrets
