#pragma once

#include <functional>

#include "engine/content/AssetStore.h"
#include "engine/content/BundleArchive.h"
#include "engine/task/Cancellation.h"
#include "engine/task/Task.h"

namespace Engine {

/// A loaded bundle. While it lives its scenes can be loaded and other files may refer to its assets; its end
/// releases every asset that was loaded from it.
class AssetBundle final : public AssetStore {
public:
    /// Inside the container an asset's name is this and its path, in lower case.
    static constexpr std::string_view kAssetPrefix = "assets/";

    /// Runs `fetch` on a worker and checks there what it gives. Null when that is no container or its CRC-32
    /// is not `crc`. Fails with what `fetch` throws.
    static Task<std::unique_ptr<AssetBundle>> Open(std::function<Bytes()> fetch, std::uint32_t crc,
                                                   CancelToken token = {});

    explicit AssetBundle(BundleArchive archive);

    std::vector<std::string> Names() const override;

private:
    std::optional<Bytes> Read(const std::string& name) const override;

    BundleArchive _archive;
};

}  // namespace Engine
