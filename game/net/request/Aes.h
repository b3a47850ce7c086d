#pragma once

#include <string>
#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"

namespace Net::Crypt {

/// The bodies of requests and replies: a random vector of 16 bytes, then the gzip of the JSON text under
/// AES-256 in CBC mode with PKCS7 padding. Each direction has a key of its own.
struct Aes {
    static constexpr std::string_view kContentType = "application/x-gzip";

    /// The cipher whose keys are the settings "api.requestKey" and "api.responseKey". Throws when one is
    /// missing.
    static Aes Configured();

    /// Makes the body of a request from its text, under a new vector each time.
    Engine::Bytes Encrypt(std::string_view postData) const;
    /// Gives the text of a reply's body, and fails for one that cannot be deciphered. The text is empty for
    /// no bytes, and when what was deciphered does not decompress or would unfold to more than any honest
    /// reply.
    Engine::Result<std::string> Decrypt(Engine::ByteView response) const;

    Engine::Bytes EncryptKey;
    Engine::Bytes DecryptKey;
};

}  // namespace Net::Crypt
