#include "assets/AssetBundleConfig.h"

#include "engine/app/Application.h"
#include "engine/content/Registration.h"
#include "engine/content/Resources.h"

namespace Baskel {

using namespace Engine;

namespace {

const Registration<AssetBundleConfig> registration;

}  // namespace

std::shared_ptr<const AssetBundleConfig> AssetBundleConfig::Load() {
    auto config = Resources::Get<AssetBundleConfig>(kConfigPath);
    if (!config) throw FileLoadError(std::string(kConfigPath) + " is missing");
    return config;
}

std::filesystem::path AssetBundleConfig::DestinationPath() const {
    return Application::Current().PersistentFolder() / _destinationRelativePath;
}

void AssetBundleConfig::Describe(Fields& fields) {
    fields.Optional("destinationRelativePath", _destinationRelativePath);
    fields.Optional("versionFileName", _versionFileName);
    fields.Optional("catalogFileName", _catalogFileName);
    fields.Optional("validationFileName", _validationFileName);
}

}  // namespace Baskel
