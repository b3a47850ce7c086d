/*
 * Tries the available loaders in list order and returns the first asset found.
 */
#include "assets/loading/AssetLoaderListed.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace Baskel {

using namespace Engine;

bool AssetLoaderListed::IsAvailable() const {
    return std::ranges::any_of(_assetLoaders, &IAssetLoader::IsAvailable);
}

Task<ILoadedAsset<Asset>> AssetLoaderListed::Find(std::string path, TypeTest isWanted) {
    for (const auto& loader : _assetLoaders) {
        if (!loader->IsAvailable()) continue;
        // The path is copied for each loader, as the next one or the log may still need it.
        if (ILoadedAsset<Asset> asset = co_await loader->Find(path, isWanted)) co_return asset;
    }
    Log::Error("[Baskel.AssetLoaderListed] アセット {} が全てのLoaderで読み込みに失敗", path);
    co_return {};
}

}  // namespace Baskel
