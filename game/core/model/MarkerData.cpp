/*
 * Builds the asset paths of a marker skin from its number.
 */
#include "core/model/MarkerData.h"

#include <fmt/core.h>

namespace Zentile {

std::string MarkerData::MarkerPath() const {
    // The number is padded to four digits, so 7 gives MarkerAsset0007.
    return fmt::format("Varnex/AssetBundles/Markers/Packets/MarkerAsset{:04}.asset", Identifier);
}

std::string MarkerData::BannerPath() const {
    return fmt::format("Varnex/AssetBundles/Markers/Banners/Textures/tm{:04}_banner.png", Identifier);
}

}  // namespace Zentile
