#pragma once

#include <span>
#include <string>
#include <utility>

#include "engine/base/EnumNames.h"

namespace Baskel {

enum class BundlePathCategory {
    BundleName = 0,  ///< The bundle of that name.
    Label = 1,       ///< Every bundle that carries that label.
    Path = 2,        ///< The bundle that holds that asset.
};

inline std::span<const Engine::EnumName<BundlePathCategory>> NamesOf(BundlePathCategory) {
    using enum BundlePathCategory;
    static constexpr Engine::EnumName<BundlePathCategory> kNames[] = {
        {BundleName, "BundleName"}, {Label, "Label"}, {Path, "Path"}};
    return kNames;
}

/// Names bundles of the catalogue. A plain text converts to one as an asset path.
struct BundlePath {
    BundlePath() = default;
    BundlePath(std::string path, BundlePathCategory pathCategory = BundlePathCategory::Path)
        : path(std::move(path)), pathCategory(pathCategory) {}
    BundlePath(const char* assetPath) : path(assetPath) {}

    void Describe(auto& fields) {
        fields.Required("path", path);
        fields.Optional("pathCategory", pathCategory);
    }

    bool operator==(const BundlePath&) const = default;

    std::string path;
    BundlePathCategory pathCategory = BundlePathCategory::Path;
};

}  // namespace Baskel
