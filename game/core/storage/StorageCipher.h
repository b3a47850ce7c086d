#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/setup/Configuration.h"

namespace Zentile {

/// The cipher of everything that the game keeps on the device under its one fixed key: record files, song
/// audio, the validation file. AES-128 in CBC mode with PKCS7 padding over the whole content, with no header.
/// A plain value: take it on the main thread and copy it to any other.
class StorageCipher {
public:
    /// The cipher whose key and vector are the settings "storage.key" and "storage.iv".
    static StorageCipher Configured(
        const Engine::Configuration& configuration = Engine::Configuration::Current());

    /// Throws `ArgumentError` unless the key and the vector have 16 bytes each.
    StorageCipher(Engine::Bytes key, Engine::Bytes iv);

    Engine::Bytes Encipher(Engine::ByteView plain) const;
    /// Gives the plain content. Fails for what is cut short or badly padded, as nearly everything under
    /// another key is.
    Engine::Result<Engine::Bytes> Decipher(Engine::ByteView enciphered) const;

    Engine::ByteView Key() const { return _key; }

private:
    Engine::Bytes _key;
    Engine::Bytes _iv;
};

}  // namespace Zentile
