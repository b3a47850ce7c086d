#include "assets/loading/DeployedBundle.h"

#include "engine/content/AssetBundle.h"

namespace Baskel {

/// A loaded bundle is owned by its handles and by the loaded bundles above it, so it ends just when its count
/// reaches 0.
struct DeployedBundle::Loaded {
    void Count(int change) {
        referenceCount += change;
        for (const auto& dependency : dependencies) dependency->Count(change);
    }

    /// Declared first, to end last: the bundle's assets may use theirs until they are released.
    std::vector<std::shared_ptr<Loaded>> dependencies;
    std::unique_ptr<Engine::AssetBundle> assetBundle;
    CatalogEntry specification;
    int referenceCount = 0;
};

DeployedBundle DeployedBundle::Reference::Lock() const {
    return DeployedBundle(_loaded.lock());
}

DeployedBundle::DeployedBundle(std::unique_ptr<Engine::AssetBundle> assetBundle, CatalogEntry specification,
                               DisposableCollection<DeployedBundle> dependencies)
    : _loaded(std::make_shared<Loaded>()) {
    _loaded->assetBundle = std::move(assetBundle);
    _loaded->specification = std::move(specification);
    for (const DeployedBundle& dependency : dependencies) _loaded->dependencies.push_back(dependency._loaded);
    _loaded->Count(+1);
}

DeployedBundle::DeployedBundle(std::shared_ptr<Loaded> loaded) : _loaded(std::move(loaded)) {
    if (_loaded) _loaded->Count(+1);
}

DeployedBundle& DeployedBundle::operator=(DeployedBundle&& other) noexcept {
    DeployedBundle taken(std::move(other));
    std::swap(_loaded, taken._loaded);
    return *this;
}

DeployedBundle DeployedBundle::Clone() const {
    return DeployedBundle(_loaded);
}

void DeployedBundle::Release() {
    if (const auto loaded = std::exchange(_loaded, nullptr)) loaded->Count(-1);
}

int DeployedBundle::ReferenceCount() const {
    return _loaded ? _loaded->referenceCount : 0;
}

Engine::AssetBundle& DeployedBundle::AssetBundle() const {
    return *_loaded->assetBundle;
}

const AssetBundleSpecification& DeployedBundle::Specification() const {
    return *_loaded->specification;
}

}  // namespace Baskel
