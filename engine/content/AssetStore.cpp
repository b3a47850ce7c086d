/*
 * Decodes a store's files on first request and keeps the assets by lower-case path until Unload.
 * Resolve widens a lookup from the store itself to the mounted stores and the resources. The list
 * of mounted stores is shared through Services: Mount joins it, and ending `_mount` leaves it.
 */
#include "engine/content/AssetStore.h"

#include "engine/base/Strings.h"
#include "engine/content/AssetFormat.h"
#include "engine/content/Resources.h"
#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

struct Mounted {
    std::vector<AssetStore*> stores;
};

}  // namespace

AssetStore::~AssetStore() {
    Unload();
}

std::shared_ptr<Asset> AssetStore::LoadAny(std::string_view path) {
    const std::string name = ToLower(path);
    if (const auto known = _loaded.find(name); known != _loaded.end()) {
        if (!known->second) throw ContentError(name + ": refers to itself");
        return known->second;
    }
    std::optional<Bytes> bytes = _isUnloaded ? std::nullopt : Read(name);
    if (!bytes) return nullptr;

    // The null entry marks the path as in progress. A file that leads back to it while decoding
    // gets an error instead of endless recursion.
    std::shared_ptr<Asset>& entry = _loaded[name];
    // When Decode or Loaded throws, the entry is still null and goes away, so a later request
    // decodes the file afresh.
    const Subscription forgetIfBroken([&] {
        if (!entry) _loaded.erase(name);
    });
    const std::shared_ptr<Asset> asset = AssetFormat::Decode({name, std::move(*bytes), *this});
    asset->_name = name;
    asset->Loaded();
    return entry = asset;
}

std::shared_ptr<Asset> AssetStore::Resolve(std::string_view path) {
    if (auto own = LoadAny(path)) return own;
    for (AssetStore* store : SearchOrder()) {
        if (auto asset = store->LoadAny(path)) return asset;
    }
    return nullptr;
}

void AssetStore::Mount() {
    _mount = Subscription([this] {
        if (auto* mounted = Services::Find<Mounted>()) std::erase(mounted->stores, this);
    });
    Services::State<Mounted>().stores.push_back(this);
}

std::vector<AssetStore*> AssetStore::SearchOrder() {
    const auto& mounted = Services::State<Mounted>().stores;
    std::vector<AssetStore*> stores(mounted.rbegin(), mounted.rend());
    stores.push_back(&Services::Get<Resources>());
    return stores;
}

void AssetStore::Unload() {
    _isUnloaded = true;
    _mount.End();
    // The exchange empties the map first, so a second call, such as the destructor's, releases
    // nothing twice.
    for (const auto& [name, asset] : std::exchange(_loaded, {})) {
        asset->_isReleased = true;
        asset->Released();
    }
}

}  // namespace Engine
