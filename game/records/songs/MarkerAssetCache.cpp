/*
 * Serves marker skins from a short list ordered by use. A request is answered from that list,
 * joins a load of the same marker that is still running, or starts one, which adds its skin at the
 * recent end when it succeeds.
 */
#include "records/songs/MarkerAssetCache.h"

#include <algorithm>

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MarkerAssetCache> registration;

}  // namespace

Task<MarkerAssetCache::Skin> MarkerAssetCache::LoadAsync(const Record<MarkerData>& marker) {
    if (!IdentifiableExtend::IsValid(marker)) return Done<Skin>(nullptr);
    const int id = marker->Identifier;
    if (const auto hit = std::ranges::find(_cache, id, &Loaded::marker); hit != _cache.end()) {
        // `splice` relinks the node without copying it, so `hit` is still valid on the next line.
        _cache.splice(_cache.end(), _cache, hit);
        return Done<Skin>(hit->handle.Asset());
    }
    if (_loading.contains(id)) return _loading.at(id);

    Task<Skin> load = Load(marker);
    // A load that is already done has run its `leave`, so an entry made now would never be erased.
    if (load.IsPending()) _loading.emplace(id, load);
    return load;
}

Task<MarkerAssetCache::Skin> MarkerAssetCache::Load(Record<MarkerData> marker) {
    const Subscription leave([&] { _loading.erase(marker->Identifier); });
    auto handle = co_await Baskel::AssetLoader::LoadAssetAsync<MarkerAssetPacket>(marker->MarkerPath());
    const Skin skin = handle.Asset();
    if (!skin || HasEnded()) co_return skin;

    // With room for four, a fifth skin pushes out the front one.
    if (!_cache.empty() && std::ssize(_cache) >= _capacity) _cache.pop_front();
    _cache.push_back({marker->Identifier, std::move(handle)});
    co_return skin;
}

void MarkerAssetCache::Describe(Fields& fields) {
    fields.Optional("capacity", _capacity);
}

}  // namespace Zentile
