#pragma once

#include <filesystem>
#include <span>
#include <string_view>
#include <vector>

#include "assets/catalog/AssetBundleSpecification.h"
#include "core/download/BundlePath.h"

namespace Baskel {

/// The catalogue, and every question about it. Where several entries would do, the first one holds.
class AssetPathResolver {
public:
    explicit AssetPathResolver(std::filesystem::path bundleRootPath,
                               std::vector<AssetBundleSpecification> bundles = {});

    /// Replaces the catalogue with that of an enciphered file. False, with nothing changed, for any failure.
    bool Reload(const std::filesystem::path& configPath);

    const std::vector<CatalogEntry>& AssetBundles() const { return _bundleSpecifications; }

    /// The entry of the bundle with that name; null when the catalogue has none.
    CatalogEntry ResolveName(std::string_view bundleName) const;

    /// The bundles that the path names, without their dependencies. An asset path may be in any case.
    std::vector<CatalogEntry> Resolve(const BundlePath& bundlePath) const;
    /// The bundles that several paths name, each bundle once.
    std::vector<CatalogEntry> ResolveAll(std::span<const BundlePath> bundlePaths) const;

    /// The bundle after all that it depends on, each once, in the order in which they load.
    std::vector<CatalogEntry> ResolveRecursively(std::string_view bundleName) const;

    /// Whether the bundle depends on itself, directly or through others, and so can never be loaded.
    bool DependsOnItself(std::string_view bundleName) const;

    /// Where the bundle's file lies on the device, whether it is there or not.
    std::filesystem::path ResolveRuntimePath(const AssetBundleSpecification& bundle) const;
    bool IsOnDevice(const AssetBundleSpecification& bundle) const;

private:
    void Replace(std::vector<AssetBundleSpecification> bundles);

    std::filesystem::path _bundleRootPath;
    std::vector<CatalogEntry> _bundleSpecifications;
};

}  // namespace Baskel
