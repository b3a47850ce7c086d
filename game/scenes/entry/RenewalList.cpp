/*
 * Collects the bundles to renew at a start, each source being added to the same list.
 */
#include "scenes/entry/RenewalList.h"

#include "assets/AssetLoader.h"
#include "records/player/PlayConfigProperty.h"
#include "records/songs/MarkerAssets.h"

namespace Zentile {

std::vector<Baskel::BundlePath> RenewalList(const AssetBundlePacket& packet) {
    std::vector<Baskel::BundlePath> bundles = packet.AssetBundles();
    const Record<MarkerData> marker = MarkerAssets::GetMarker(PlayConfigProperty::Marker());
    // A marker setting that matches no valid record adds nothing.
    if (IdentifiableExtend::IsValid(marker)) bundles.emplace_back(marker->MarkerPath());
    // The lookup gets the packet's bundles and the marker's, and its answer is appended to them.
    std::ranges::copy(Baskel::AssetLoader::GetDownloadAssets(bundles), std::back_inserter(bundles));
    return bundles;
}

}  // namespace Zentile
