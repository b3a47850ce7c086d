#pragma once

#include <memory>

#include "assets/loading/DeployedBundle.h"
#include "engine/object/Ref.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Baskel {

/// An asset with the hold that keeps it loaded, or nothing. When the last hold on its bundle ends the asset
/// is released: still safe to point to, but blank.
template <class T>
class ILoadedAsset {
public:
    ILoadedAsset() = default;
    /// An asset of the resource folder needs no `bundle`.
    explicit ILoadedAsset(std::shared_ptr<T> asset, DeployedBundle bundle = {})
        : _loadedAssetBundle(asset ? std::move(bundle) : DeployedBundle()), _asset(std::move(asset)) {}

    explicit operator bool() const { return _asset != nullptr; }
    const std::shared_ptr<T>& Asset() const { return _asset; }

    /// Gives the asset up before the handle's end.
    void Dispose() { *this = {}; }

    /// The same hold on the asset as a `Derived`; nothing when it is none.
    template <class Derived>
    ILoadedAsset<Derived> As() && {
        return ILoadedAsset<Derived>(std::dynamic_pointer_cast<Derived>(std::move(_asset)),
                                     std::move(_loadedAssetBundle));
    }

private:
    DeployedBundle _loadedAssetBundle;
    std::shared_ptr<T> _asset;
};

/// Hands the hold to `target`, with whose end it ends, and gives the asset; null for an empty handle.
template <class T>
std::shared_ptr<T> BindTo(ILoadedAsset<T> asset, Engine::Lifetime& target) {
    std::shared_ptr<T> bound = asset.Asset();
    if (bound) target.Keep(std::move(asset));
    return bound;
}

/// Hands the hold to the image as the other `BindTo` does, and also has the image show the sprite.
std::shared_ptr<Engine::Sprite> BindTo(ILoadedAsset<Engine::Sprite> asset, Engine::Image& target);

/// Binds the asset to an object or component that may have been destroyed during the load. If it was, the
/// hold ends and the asset is only handed back.
template <class T, class Target>
std::shared_ptr<T> BindTo(ILoadedAsset<T> asset, const Engine::Ref<Target>& target) {
    return target ? BindTo(std::move(asset), *target) : asset.Asset();
}

}  // namespace Baskel
