#pragma once

#include <filesystem>
#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/data/Json.h"

namespace Net {

/// An object that is kept in a file of its own: its fields as indented JSON, compressed with gzip, and
/// enciphered with the file's name as password and salt (see `Crypto`). A renamed file cannot be read.
///
/// Loading reads over the object: a field that the JSON lacks keeps its value, and so do all when it fails.
class SerializableFile {
public:
    virtual ~SerializableFile() = default;

    Engine::Result<> Load(const std::filesystem::path& path);
    /// Loads the object from the content of a file that has that name.
    Engine::Result<> LoadFromMemory(Engine::ByteView content, std::string_view name);
    Engine::Result<> LoadFromJson(std::string_view json);

    /// Replaces the file in one step. A failure is logged too.
    Engine::Result<> Save(const std::filesystem::path& path) const;

private:
    virtual Engine::Json WriteFields() const = 0;
    virtual void ReadFields(const Engine::Json& object) = 0;
};

}  // namespace Net
