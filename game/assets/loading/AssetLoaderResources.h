#pragma once

#include "assets/loading/IAssetLoader.h"
#include "engine/content/Resources.h"

namespace Baskel {

/// Takes assets from the resource folder, where they stay loaded whatever becomes of their handles.
class AssetLoaderResources final : public IAssetLoader {
public:
    Engine::Task<ILoadedAsset<Engine::Asset>> Find(std::string path, TypeTest isWanted) override {
        const auto asset = Engine::Resources::Get<Engine::Asset>(path);
        co_return ILoadedAsset<Engine::Asset>(isWanted(asset.get()) ? asset : nullptr);
    }
};

}  // namespace Baskel
