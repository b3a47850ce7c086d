#pragma once

#include <string>

#include "assets/loading/ILoadedAsset.h"
#include "engine/content/Asset.h"
#include "engine/task/Task.h"

namespace Baskel {

/// A place from which assets come by their path.
class IAssetLoader {
public:
    virtual ~IAssetLoader() = default;

    /// Whether this loader can be used in this build.
    virtual bool IsAvailable() const { return true; }

    /// Loads an asset. The handle is empty when this loader has no asset of that path and type.
    template <std::derived_from<Engine::Asset> T>
    Engine::Task<ILoadedAsset<T>> LoadAsync(std::string path) {
        const auto isT = [](const Engine::Asset* asset) { return dynamic_cast<const T*>(asset) != nullptr; };
        co_return (co_await Find(std::move(path), isT)).template As<T>();
    }

    using TypeTest = bool (*)(const Engine::Asset*);
    /// What `LoadAsync` does, for any type: empty unless the asset passes `isWanted`.
    virtual Engine::Task<ILoadedAsset<Engine::Asset>> Find(std::string path, TypeTest isWanted) = 0;
};

}  // namespace Baskel
