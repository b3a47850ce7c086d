/*
 * Resolves a path to catalogue entries, loads the first entry's bundle and takes the asset from
 * it. A path without entries gives an empty handle, with no warning.
 */
#include "assets/loading/AssetLoaderAssetBundle.h"

#include "engine/base/Log.h"
#include "engine/content/AssetBundle.h"

namespace Baskel {

using namespace Engine;

Task<ILoadedAsset<Asset>> AssetLoaderAssetBundle::Find(std::string path, TypeTest isWanted) {
    co_await InProcessHome();
    const std::vector<CatalogEntry> entries = _resolver.Resolve(path);
    if (entries.empty()) co_return {};
    try {
        DeployedBundle handle = co_await _bundleCache.LoadAsync(entries.front()->bundleName);
        std::shared_ptr<Asset> asset = handle.AssetBundle().LoadAny(path);
        // The bundle's hold travels with the asset; for an unwanted type it ends here instead.
        if (isWanted(asset.get())) co_return ILoadedAsset(std::move(asset), std::move(handle));
    } catch (const std::exception& error) {
        Log::Warning("cannot load {}: {}", path, error.what());
    }
    co_return {};
}

}  // namespace Baskel
