#pragma once

#include <memory>
#include <span>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"

/// Ciphers, digests and keys. Any thread may call these. An AES key has 16 or 32 bytes and a vector 16; any
/// other size is an `ArgumentError`.
namespace Engine::Crypto {

inline constexpr std::size_t kAesBlockSize = 16;

/// AES in CBC mode with PKCS7 padding: the result is 1 to 16 bytes longer than `plain`.
Bytes EncipherCbc(ByteView plain, ByteView key, ByteView iv);

/// Fails when `enciphered` is no whole number of blocks or its padding is wrong. A wrong key is not always
/// noticed: about one in 256 gives other bytes instead.
Result<Bytes> DecipherCbc(ByteView enciphered, ByteView key, ByteView iv);

/// AES as a bare block function, for modes of our own. One thread at a time.
class AesBlocks {
public:
    explicit AesBlocks(ByteView key);
    AesBlocks(AesBlocks&&) noexcept;
    ~AesBlocks();

    /// Enciphers each block of `plain` by itself into `enciphered`, which is as long. Many blocks in one call
    /// are much quicker than one call for each.
    void Encipher(ByteView plain, std::span<std::uint8_t> enciphered);

private:
    struct State;
    std::unique_ptr<State> _state;
};

Bytes Sha1(ByteView content);
Bytes Sha256(ByteView content);

/// PBKDF1 with SHA-1 (RFC 8018, 5.1). `size` is at most 20.
Bytes Pbkdf1(ByteView password, ByteView salt, int rounds, std::size_t size);

/// PBKDF2 with HMAC-SHA1 (RFC 8018, 5.2).
Bytes Pbkdf2(ByteView password, ByteView salt, int rounds, std::size_t size);

/// Unpredictable, fit for keys and vectors.
Bytes RandomBytes(std::size_t size);

}  // namespace Engine::Crypto
