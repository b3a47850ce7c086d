/*
 * Enciphers and deciphers whole contents with one key and one vector, whose lengths are checked
 * once, on construction.
 */
#include "core/storage/StorageCipher.h"

#include "engine/crypto/Crypto.h"

using namespace Engine;

namespace Zentile {

StorageCipher StorageCipher::Configured(const Configuration& configuration) {
    return {configuration.Key("storage.key", Crypto::kAesBlockSize),
            configuration.Key("storage.iv", Crypto::kAesBlockSize)};
}

StorageCipher::StorageCipher(Bytes key, Bytes iv) : _key(std::move(key)), _iv(std::move(iv)) {
    // AES-128 has a key as long as its block, so one constant serves for both; a 32-byte key is
    // refused.
    if (_key.size() != Crypto::kAesBlockSize || _iv.size() != Crypto::kAesBlockSize)
        throw ArgumentError("the storage key and its vector must have 16 bytes each");
}

Bytes StorageCipher::Encipher(ByteView plain) const {
    return Crypto::EncipherCbc(plain, _key, _iv);
}

Result<Bytes> StorageCipher::Decipher(ByteView enciphered) const {
    return Crypto::DecipherCbc(enciphered, _key, _iv);
}

}  // namespace Zentile
