#pragma once

#include <list>
#include <map>

#include "assets/AssetLoader.h"
#include "core/model/MarkerData.h"
#include "core/model/Record.h"
#include "engine/object/Component.h"
#include "play/session/MarkerAssetPacket.h"

namespace Zentile {

/// Keeps the marker skins that its scene used last loaded, until the scene ends. Each scene that shows
/// markers has one.
class MarkerAssetCache final : public Engine::Component {
public:
    using Skin = std::shared_ptr<IMarkerAsset>;

    /// Loads a marker's skin; null for a missing marker and for a skin that cannot be loaded. A skin goes
    /// blank once `capacity` others have been asked for since.
    Engine::Task<Skin> LoadAsync(const Record<MarkerData>& marker);

    void Describe(Engine::Fields& fields) override;

private:
    struct Loaded {
        int marker;
        Baskel::ILoadedAsset<MarkerAssetPacket> handle;
    };

    Engine::Task<Skin> Load(Record<MarkerData> marker);
    void Destroyed() override { _cache.clear(); }

    int _capacity = 4;
    /// The loaded skins, the least recently used first.
    std::list<Loaded> _cache;
    std::map<int, Engine::Task<Skin>> _loading;
};

}  // namespace Zentile
