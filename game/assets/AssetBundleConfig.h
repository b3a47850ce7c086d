#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "engine/content/Asset.h"

namespace Baskel {

/// Where the asset library keeps its files on the device.
class AssetBundleConfig final : public Engine::Asset {
public:
    static constexpr const char* kConfigPath = "Baskel/AssetBundleConfig";

    /// Loads the configuration from the resource folder. Throws `FileLoadError` when it is not there.
    static std::shared_ptr<const AssetBundleConfig> Load();

    /// The bundle folder, inside the data folder.
    std::filesystem::path DestinationPath() const;

    const std::string& CatalogFileName() const { return _catalogFileName; }
    std::filesystem::path CatalogPath() const { return DestinationPath() / _catalogFileName; }
    std::filesystem::path ValidationPath() const { return DestinationPath() / _validationFileName; }
    std::filesystem::path VersionPath() const { return DestinationPath() / _versionFileName; }

    void Describe(Engine::Fields& fields) override;

private:
    std::string _destinationRelativePath = "ab";
    std::string _versionFileName = "version.txt";
    std::string _catalogFileName = "ablist.json";
    std::string _validationFileName = "validation.json";
};

}  // namespace Baskel
