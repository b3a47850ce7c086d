/*
 * Turns an object's fields into an enciphered file and back. `Save` writes JSON, compresses it and
 * enciphers the result; `Load` undoes this in reverse through `LoadFromMemory` and `LoadFromJson`.
 * The derived class supplies the fields, and a step that fails ends the load with its reason
 * before `ReadFields` is reached.
 */
#include "net/account/SerializableFile.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/data/Gzip.h"
#include "net/account/Crypto.h"

using namespace Engine;

namespace Net {

Result<> SerializableFile::Load(const std::filesystem::path& path) {
    const Result<Bytes> content = Files::Read(path);
    if (!content) return content.Why();
    return LoadFromMemory(*content, path.filename().string());
}

Result<> SerializableFile::LoadFromMemory(ByteView content, std::string_view name) {
    constexpr std::size_t kLongestText = std::size_t{1} << 20;
    // `MakeSalt` throws for an empty name; this turns the case into an ordinary failure.
    if (name.empty()) return Failure{"a file without a name has no key"};
    // The name must be the one under which the content was saved, so the bytes of a file that was
    // renamed open only with its former name.
    const Result<Bytes> compressed = Crypto::Decrypt(content, name, name);
    if (!compressed) return compressed.Why();
    // Limits the unpacked text to 1,048,576 bytes.
    const Result<Bytes> text = Gzip::Decompress(*compressed, kLongestText);
    if (!text) return text.Why();
    return LoadFromJson(AsText(*text));
}

Result<> SerializableFile::LoadFromJson(std::string_view json) {
    const std::optional<Json> fields = Json::Parse(WithoutByteOrderMark(json));
    if (!fields || !fields->As<JsonObject>()) return Failure{"the text is no JSON object"};
    ReadFields(*fields);
    return {};
}

Result<> SerializableFile::Save(const std::filesystem::path& path) const {
    const std::string name = path.filename();
    if (name.empty()) return Failure{"a file without a name has no key"};
    // Compression has to come first, as enciphered bytes hardly shrink.
    const Bytes compressed = Gzip::Compress(AsBytes(WriteFields().ToText(Json::Layout::Indented)));
    Result<> written = Files::Write(path, Crypto::Encrypt(compressed, name, name));
    if (!written) Log::Warning("setting file save failed. {}", written.Why().message);
    return written;
}

}  // namespace Net
