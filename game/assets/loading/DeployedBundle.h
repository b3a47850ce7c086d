#pragma once

#include <memory>

#include "assets/catalog/AssetBundleSpecification.h"
#include "assets/loading/DisposableCollection.h"

namespace Engine {
class AssetBundle;
}

namespace Baskel {

/// A counted hold on a loaded bundle and, through it, on every bundle below it. A bundle unloads, with all
/// its assets, when its count reaches 0. A handle that is empty, moved from or released holds nothing.
class DeployedBundle {
    struct Loaded;

public:
    /// Sees a loaded bundle without holding it.
    class Reference {
    public:
        Reference() = default;
        explicit Reference(const DeployedBundle& handle) : _loaded(handle._loaded) {}

        bool IsValid() const { return !_loaded.expired(); }
        /// A new hold; an empty handle once the bundle has unloaded.
        DeployedBundle Lock() const;

    private:
        std::weak_ptr<Loaded> _loaded;
    };

    DeployedBundle() = default;
    /// The first hold on a bundle that has just been loaded, after its `dependencies`.
    DeployedBundle(std::unique_ptr<Engine::AssetBundle> assetBundle, CatalogEntry specification,
                   DisposableCollection<DeployedBundle> dependencies);
    DeployedBundle(DeployedBundle&&) = default;
    DeployedBundle& operator=(DeployedBundle&& other) noexcept;
    ~DeployedBundle() { Release(); }

    DeployedBundle Clone() const;
    /// Gives the hold up before the handle's end. Doing so twice is harmless.
    void Release();

    bool IsValid() const { return _loaded != nullptr; }
    /// The number of holds on the bundle: its own handles, and those of the bundles above it once for each
    /// way down to it.
    int ReferenceCount() const;

    /// The bundle and its entry in the catalogue. Both may be asked only of a valid handle.
    Engine::AssetBundle& AssetBundle() const;
    const AssetBundleSpecification& Specification() const;

private:
    explicit DeployedBundle(std::shared_ptr<Loaded> loaded);

    std::shared_ptr<Loaded> _loaded;
};

}  // namespace Baskel
