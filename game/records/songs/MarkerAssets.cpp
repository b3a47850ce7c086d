/*
 * Holds the marker and hold-marker lists, which come from the device at start and from the server
 * in `Reset`. Both are stored in one file, and the same two templates write and read either kind
 * of marker.
 */
#include "records/songs/MarkerAssets.h"

#include "engine/content/Registration.h"
#include "net/api/User.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MarkerAssets> registration;

constexpr std::string_view kLocalPath = "Play/MarkerList";

template <class Marker>
JsonObject WriteMarker(const Marker& marker) {
    JsonObject entry{{"marker_id", marker.Identifier}, {"title", marker.Title}, {"comment", marker.Comment}};
    // Paths are written for `MarkerData` alone. `if constexpr` leaves this branch out of the
    // `HoldMarkerData` version, which therefore needs no such members.
    if constexpr (std::same_as<Marker, MarkerData>) {
        entry.Put("data_path", marker.MarkerPath());
        entry.Put("banner_path", marker.BannerPath());
    }
    entry.Put("accessibility", marker.Accessibility);
    entry.Put("visibility", marker.Visibility);
    entry.Put("priority", marker.Priority);
    entry.Put("start_date", marker.StartDateTime.UnixSeconds());
    entry.Put("end_date", marker.EndDateTime.UnixSeconds());
    return entry;
}

template <class Marker>
Record<Marker> ReadMarker(Parser entry) {
    // The two names are the keys under which `WriteMarker` stores these values, so they must
    // change together.
    return GameRequest::User::ReadMarker<Marker>(entry, "accessibility", "visibility");
}

}  // namespace

Record<MarkerData> MarkerAssets::GetMarker(int id) {
    const Record<MarkerData> marker = FirstWithId(Markers(), id);
    // The result can still be null, namely when the default marker is not listed either.
    return marker ? marker : DefaultMarker();
}

Record<HoldMarkerData> MarkerAssets::DefaultHoldMarker() {
    const RecordList<HoldMarkerData>& styles = Instance()->_holdMarkers;
    return styles.empty() ? nullptr : styles.front();
}

Task<bool> MarkerAssets::Reset() {
    co_await InProcessHome();
    const auto replace = [](GameRequest::User::Markers lists) {
        Instance()->_markers = std::move(lists.markers);
        Instance()->_holdMarkers = std::move(lists.holdMarkers);
    };
    // `Save` runs only after a successful refresh, so a failed one leaves the stored file as it
    // was.
    co_return co_await Refresh(GameRequest::User::GetMarker(), replace) && Instance()->Save();
}

void MarkerAssets::Describe(Fields& fields) {
    fields.Optional("defaultMarker", _defaultMarker);
}

void MarkerAssets::Start() {
    RecordFile::ReadObject(kLocalPath, [this](Parser file) {
        // The markers wait in a local until the hold markers are parsed as well, so an exception
        // from either parse leaves both members unchanged.
        auto markers = file.Objects("markers", ReadMarker<MarkerData>);
        _holdMarkers = file.Objects("hold_markers", ReadMarker<HoldMarkerData>);
        _markers = std::move(markers);
    });
}

bool MarkerAssets::Save() const {
    return RecordFile::Save(
        kLocalPath, JsonObject{
                        {"markers", RecordFile::ArrayOf(_markers, WriteMarker<MarkerData>)},
                        {"hold_markers", RecordFile::ArrayOf(_holdMarkers, WriteMarker<HoldMarkerData>)},
                    });
}

}  // namespace Zentile
