#pragma once

#include "core/model/MarkerData.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The marker skins and hold-marker styles that the server offers, mirrored on the device. A scene loads a
/// skin's pictures through its `MarkerAssetCache`.
class MarkerAssets final : public SingletonMonoBehaviour<MarkerAssets> {
public:
    static const RecordList<MarkerData>& Markers() { return Instance()->_markers; }
    /// The marker skin with that id; the `DefaultMarker` for an id that is not listed.
    static Record<MarkerData> GetMarker(int id);
    static Record<MarkerData> DefaultMarker() { return FirstWithId(Markers(), Instance()->_defaultMarker); }
    /// The first hold-marker style that is listed.
    static Record<HoldMarkerData> DefaultHoldMarker();

    /// Refreshes both lists. It also gives false when they were replaced but could not be stored.
    static Engine::Task<bool> Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Save() const;

    int _defaultMarker = 48;
    RecordList<MarkerData> _markers;
    RecordList<HoldMarkerData> _holdMarkers;
};

}  // namespace Zentile
