#pragma once

#include "assets/loading/AssetBundleCache.h"
#include "assets/loading/IAssetLoader.h"

namespace Baskel {

/// Finds an asset's bundle in the catalogue and loads it. Every failure is logged and gives an empty handle.
class AssetLoaderAssetBundle final : public IAssetLoader {
public:
    AssetLoaderAssetBundle(AssetBundleCache& bundleCache, const AssetPathResolver& resolver)
        : _bundleCache(bundleCache), _resolver(resolver) {}

    Engine::Task<ILoadedAsset<Engine::Asset>> Find(std::string path, TypeTest isWanted) override;

private:
    AssetBundleCache& _bundleCache;
    const AssetPathResolver& _resolver;
};

}  // namespace Baskel
