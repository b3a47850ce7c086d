#pragma once

#include "core/download/AssetBundlePacket.h"

namespace Zentile {

/// The bundles that a start brings up to date: the packet's, the player's marker skin, and whatever else is
/// on the device already. The records and the catalogue must be current.
std::vector<Baskel::BundlePath> RenewalList(const AssetBundlePacket& packet);

}  // namespace Zentile
