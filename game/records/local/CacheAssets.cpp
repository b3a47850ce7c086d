/*
 * Reads and writes enciphered texts below the persistent data folder. Every store path goes
 * through `FileOf`, which turns one that leaves the folder into an empty path, and `TextOf` turns
 * a failed read or decipherment into an empty text. Callers therefore cannot tell a damaged file
 * from an empty one.
 */
#include "records/local/CacheAssets.h"

#include <algorithm>
#include <fstream>

#include "core/storage/StorageCipher.h"
#include "engine/app/Application.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/crypto/Crypto.h"
#include "engine/outside/Device.h"
#include "engine/task/Workers.h"

using namespace Engine;
namespace fs = std::filesystem;

namespace Zentile::CacheAssets {
namespace {

constexpr std::size_t kBlock = Crypto::kAesBlockSize;

/// The file of a store path; empty for one that would leave the store, since ids from the server become file
/// names.
fs::path FileOf(std::string_view path) {
    return Files::StaysInside(path) ? Application::Current().PersistentFolder() / path : fs::path();
}

std::string TextOf(const Result<Bytes>& enciphered, const StorageCipher& cipher) {
    if (!enciphered) return {};
    const Result<Bytes> plain = cipher.Decipher(*enciphered);
    return plain ? std::string(WithoutByteOrderMark(AsText(*plain))) : std::string();
}

Result<Bytes> ReadEnds(const fs::path& file, std::size_t headSize, std::size_t tailSize) {
    std::string ends(headSize + tailSize, '\0');
    std::ifstream stream(file, std::ios::binary);
    stream.read(ends.data(), headSize);
    // The size is made signed before it is negated; as an unsigned number it would wrap round to a
    // huge offset.
    stream.seekg(-static_cast<std::streamoff>(tailSize), std::ios::end)
        .read(ends.data() + headSize, tailSize);
    // A failed step leaves the stream failed and the later ones do nothing, so this one check
    // covers opening, seeking and both reads.
    if (!stream) return Failure{"cannot read " + file.string()};
    return ToBytes(ends);
}

// The calls are qualified because the plain names would find these members and recurse without
// end.
struct Service final : LocalStore {
    bool Save(std::string_view path, std::string_view text) override { return CacheAssets::Save(path, text); }
    std::string Load(std::string_view path) override { return CacheAssets::Load(path); }
};

}  // namespace

bool Save(std::string_view path, std::string_view text) {
    const fs::path file = FileOf(path);
    if (file.empty()) return false;
    const Result<> written = Files::Write(file, StorageCipher::Configured().Encipher(AsBytes(text)));
    if (!written) Log::Warning("Failed to save {}: {}", path, written.Why().message);
    return static_cast<bool>(written);
}

std::string Load(std::string_view path) {
    return TextOf(Files::Read(FileOf(path)), StorageCipher::Configured());
}

Task<std::string> LoadAsync(std::string_view path) {
    // The path is resolved and the cipher copied before the worker starts, so the task does not
    // depend on the caller's `path` staying alive.
    return Workers::Run([file = FileOf(path), cipher = StorageCipher::Configured()] {
        return TextOf(Files::Read(file), cipher);
    });
}

std::string LoadStart(std::string_view path, std::size_t size) {
    // For a size of 100 and blocks of 16 bytes, the head is (6 + 2) * 16 = 128 bytes, and up to
    // 128 - 16 = 112 are returned.
    const std::size_t headSize = (size / kBlock + 2) * kBlock;
    const std::size_t tailSize = 2 * kBlock;
    const fs::path file = FileOf(path);
    std::error_code missing;
    const std::uintmax_t fileSize = fs::file_size(file, missing);
    // Enciphered files consist of whole blocks, so any other length means that the file was cut.
    if (missing || fileSize % kBlock != 0) return {};
    // In a shorter file the head and the tail would meet or overlap, so it is read whole.
    if (fileSize <= headSize + tailSize) return Load(path);

    // Deciphering a block takes only the one before it. So with the file's last two blocks after its head,
    // one block comes out as noise, and the padding in the last still shows that the file is whole.
    return TextOf(ReadEnds(file, headSize, tailSize), StorageCipher::Configured())
        .substr(0, headSize - kBlock);
}

std::vector<std::string> Get(std::string_view folder) {
    std::vector<std::string> names;
    if (!fs::is_directory(FileOf(folder))) return names;
    for (const fs::directory_entry& entry : fs::directory_iterator(FileOf(folder))) {
        if (entry.is_regular_file() && !Files::IsUnfinished(entry.path()))
            names.push_back(entry.path().filename());
    }
    // A directory is listed in no particular order.
    std::ranges::sort(names);
    return names;
}

bool Remove(std::string_view path) {
    // The check keeps a folder, even an empty one, from being removed.
    return fs::is_regular_file(FileOf(path)) && fs::remove(FileOf(path));
}

std::int64_t GetAvailableStorage() {
    return *Device::Current().FreeBytes(Application::Current().PersistentFolder());
}

std::shared_ptr<LocalStore> AsLocalStore() {
    return std::make_shared<Service>();
}

}  // namespace Zentile::CacheAssets
