#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/crypto/Crypto.h"

namespace Baskel {

/// The cipher of bundles and of the catalogue: AES-128 over a little-endian counter that starts at 1. A
/// byte's key depends only on its position, so enciphering and deciphering are one operation and may begin
/// anywhere. One thread at a time.
class AssetBundleCryptoStream {
public:
    /// Derives the key. A salt of fewer than 8 characters is repeated until it has as many; an empty one
    /// throws `ArgumentError`.
    AssetBundleCryptoStream(std::string_view password, std::string_view salt);

    /// Transforms in place the bytes that stand at `streamPos` of their file.
    void Cipher(std::span<std::uint8_t> bytes, std::uint64_t streamPos = 0);

    /// Enciphers or deciphers a whole file under the key of its name: the bundle's name, or the catalogue's
    /// file name.
    static Engine::Bytes CipherFile(std::string_view name, Engine::Bytes content);

private:
    Engine::Crypto::AesBlocks _encryptor;
};

}  // namespace Baskel
