/*
 * Opens a bundle away from the calling thread and serves its files as an asset store. `Open`
 * fetches, checks and unpacks on a worker, and only a good archive becomes an `AssetBundle`. Names
 * inside the archive carry a prefix that `Names` strips and `Read` puts back.
 */
#include "engine/content/AssetBundle.h"

#include "engine/data/Gzip.h"
#include "engine/task/Combinators.h"
#include "engine/task/Workers.h"

namespace Engine {

Task<std::unique_ptr<AssetBundle>> AssetBundle::Open(std::function<Bytes()> fetch, std::uint32_t crc,
                                                     CancelToken token) {
    ThrowIfCancelled(token);
    const auto reading = Workers::Run([fetch = std::move(fetch), crc]() -> Result<BundleArchive> {
        Bytes container = fetch();
        // The checksum is taken over the whole container and before the move below, which empties
        // `container`.
        if (Gzip::Crc32(container) != crc) return Failure{"wrong checksum"};
        return BundleArchive::Read(std::move(container));
    });
    // Nobody looks at what fails after a cancellation.
    reading.IgnoreFailure();
    // A cancellation ends the wait here, so no bundle is built from a result that comes later.
    co_await UnlessCancelled(reading, token);
    Result<BundleArchive> archive = reading.Result();
    co_return archive ? std::make_unique<AssetBundle>(std::move(*archive)) : nullptr;
}

AssetBundle::AssetBundle(BundleArchive archive) : _archive(std::move(archive)) {
    // Runs in the body, after `_archive` is filled, so the bundle has its files when it is
    // mounted.
    Mount();
}

std::vector<std::string> AssetBundle::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, content] : _archive.Files()) {
        // Entries without the prefix are no assets and are left out.
        if (name.starts_with(kAssetPrefix)) names.emplace_back(name.substr(kAssetPrefix.size()));
    }
    return names;
}

std::optional<Bytes> AssetBundle::Read(const std::string& name) const {
    const std::optional<ByteView> content = _archive.Find(std::string(kAssetPrefix) + name);
    return content ? std::optional(Bytes(content->begin(), content->end())) : std::nullopt;
}

}  // namespace Engine
