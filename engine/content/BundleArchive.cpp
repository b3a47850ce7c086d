/*
 * Packs named files into one run of bytes and splits such a run into views again. The Take
 * functions consume `rest` from the front and give none when it is too short, so Read can check
 * each part as it goes. The views in `_files` point into the archive's own container.
 */
#include "engine/content/BundleArchive.h"

#include <utility>

namespace Engine {
namespace {

constexpr std::uint32_t kSignature = 'Z' | 'B' << 8 | 'D' << 16 | 'L' << 24;
constexpr std::uint32_t kVersion = 1;

void AppendNumber(Bytes& container, std::size_t number) {
    // A larger number would lose its upper bits in the four bytes written below.
    if (!std::in_range<std::uint32_t>(number)) throw OutOfRangeError("a file is too large for a bundle");
    for (int shift = 0; shift < 32; shift += 8)
        container.push_back(static_cast<std::uint8_t>(number >> shift));
}

void AppendSized(Bytes& container, ByteView bytes) {
    AppendNumber(container, bytes.size());
    container.insert(container.end(), bytes.begin(), bytes.end());
}

std::optional<ByteView> Take(ByteView& rest, std::size_t size) {
    if (size > rest.size()) return std::nullopt;
    // With 10 bytes left and a size of 4, this returns the first 4 and leaves `rest` with the
    // other 6. A size that is too large has left `rest` untouched.
    return std::exchange(rest, rest.subspan(size)).first(size);
}

std::optional<std::uint32_t> TakeNumber(ByteView& rest) {
    const auto bytes = Take(rest, 4);
    if (!bytes) return std::nullopt;
    std::uint32_t number = 0;
    // Starts at the highest byte, which is stored last: the bytes 1, 2, 0, 0 give 2 * 256 + 1 =
    // 513.
    for (int index = 3; index >= 0; --index) number = number << 8 | (*bytes)[index];
    return number;
}

std::optional<ByteView> TakeSized(ByteView& rest) {
    const auto size = TakeNumber(rest);
    return size ? Take(rest, *size) : std::nullopt;
}

}  // namespace

Bytes BundleArchive::Write(const std::map<std::string, Bytes>& files) {
    Bytes container;
    AppendNumber(container, kSignature);
    AppendNumber(container, kVersion);
    AppendNumber(container, files.size());
    for (const auto& [name, content] : files) {
        AppendSized(container, AsBytes(name));
        AppendSized(container, content);
    }
    return container;
}

Result<BundleArchive> BundleArchive::Read(Bytes container) {
    BundleArchive archive(std::move(container));
    ByteView rest = archive._container;
    // An empty optional equals no number, so a container of under four bytes fails here too.
    if (TakeNumber(rest) != kSignature) return Failure{"not a bundle"};
    if (TakeNumber(rest) != kVersion) return Failure{"a bundle of another format"};

    const auto count = TakeNumber(rest);
    while (!rest.empty()) {
        const auto name = TakeSized(rest);
        const auto content = TakeSized(rest);
        // The emplace refuses a second file of the same name, which makes the container damaged.
        if (!name || !content || !archive._files.emplace(AsText(*name), *content).second)
            return Failure{"a damaged bundle"};
    }
    if (count != archive._files.size()) return Failure{"a damaged bundle"};
    return archive;
}

std::optional<ByteView> BundleArchive::Find(std::string_view name) const {
    const auto found = _files.find(name);
    return found != _files.end() ? std::optional(found->second) : std::nullopt;
}

}  // namespace Engine
