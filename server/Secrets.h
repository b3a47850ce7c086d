#pragma once

#include <string>
#include <string_view>

#include "engine/base/Bytes.h"

/// What cannot be guessed, and how it is kept. Texts are in lower-case hexadecimal digits.
namespace Server::Secrets {

Engine::Bytes RandomBytes(std::size_t count);
/// From 0 to `limit` - 1.
std::size_t RandomBelow(std::size_t limit);

std::string NewToken();
/// In the 8-4-4-4-12 form.
std::string NewGuid();

/// For tokens, which are too long to be tried out.
std::string Digest(std::string_view text);
/// For passphrases, which are not.
std::string SlowDigest(std::string_view passphrase, std::string_view salt);

}  // namespace Server::Secrets
