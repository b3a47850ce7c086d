#pragma once

#include <vector>

#include "content/BundlePacker.h"

namespace ContentTool {

/// The file in which a folder under content/bundles lists the bundles that its files make.
inline constexpr const char* kBundlePlanName = "bundles.yaml";

/// Deals the files of content/bundles out to the bundles that the plans among them describe. Each file must
/// belong to exactly one bundle, each pattern must match, and the dependencies must exist and form no circle.
/// A plan may also ask for files of `composed`, the composer's songs and charts.
std::vector<BundleSource> DistributeByPlans(FileSet files, const FileSet& composed = {});

}  // namespace ContentTool
