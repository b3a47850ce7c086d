#pragma once

#include <string>
#include <vector>

#include "content/FileSet.h"

namespace ContentTool {

inline constexpr const char* kCatalogFileName = "ablist.json";

struct BundleSource {
    std::string name;
    /// The bundle's files by asset path, in upper or lower case.
    FileSet files;
    std::vector<std::string> dependencies;
    std::string label;
};

/// The enciphered bundles and their catalogue, as they lie on the content server and on the device.
FileSet PackBundles(std::vector<BundleSource> sources);

}  // namespace ContentTool
