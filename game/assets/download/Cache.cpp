/*
 * Stores a text as one enciphered file and reads it back; failures come out as false or as an
 * empty text.
 */
#include "assets/download/Cache.h"

#include "core/storage/StorageCipher.h"
#include "engine/base/Files.h"

namespace Baskel::Cache {

using namespace Engine;
using Zentile::StorageCipher;

bool Save(const std::filesystem::path& path, std::string_view contents) {
    return bool(Files::Write(path, StorageCipher::Configured().Encipher(AsBytes(contents))));
}

// A failed read passes through as the failed result, so a caller cannot tell it from an empty
// text.
std::string Load(const std::filesystem::path& path) {
    const Result<Bytes> file = Files::Read(path);
    const Result<Bytes> plain = file ? StorageCipher::Configured().Decipher(*file) : file;
    return plain ? std::string(AsText(*plain)) : "";
}

void Remove(const std::filesystem::path& path) {
    std::filesystem::remove(path);
}

}  // namespace Baskel::Cache
