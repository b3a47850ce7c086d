#pragma once

#include <vector>

#include "assets/loading/IAssetLoader.h"

namespace Baskel {

/// Asks several loaders in turn. What one of them throws ends the search.
class AssetLoaderListed final : public IAssetLoader {
public:
    explicit AssetLoaderListed(std::vector<std::shared_ptr<IAssetLoader>> assetLoaders)
        : _assetLoaders(std::move(assetLoaders)) {}

    bool IsAvailable() const override;
    Engine::Task<ILoadedAsset<Engine::Asset>> Find(std::string path, TypeTest isWanted) override;

private:
    std::vector<std::shared_ptr<IAssetLoader>> _assetLoaders;
};

}  // namespace Baskel
