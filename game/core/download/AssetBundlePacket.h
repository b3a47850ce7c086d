#pragma once

#include <vector>

#include "core/download/BundlePath.h"
#include "engine/content/Asset.h"

namespace Zentile {

/// The bundles that a start-up scene brings up to date before it goes on: a data asset.
class AssetBundlePacket final : public Engine::Asset {
public:
    const std::vector<Baskel::BundlePath>& AssetBundles() const { return _bundles; }

    void Describe(Engine::Fields& fields) override;

private:
    std::vector<Baskel::BundlePath> _bundles;
};

}  // namespace Zentile
