#pragma once

#include <filesystem>

#include "engine/setup/Configuration.h"

namespace ContentTool {

struct PackFolders {
    /// The folder that holds "manifest.yaml", "resources" and "bundles".
    std::filesystem::path content;
    /// What the composer made: "resources" and "songs".
    std::filesystem::path composed;
    /// The folder that gets "resources", "served" and the tool's own "cache".
    std::filesystem::path output;
};

/// Brings the output up to date: the same input gives the same bytes, whatever was there before.
void Pack(const PackFolders& folders, const Engine::Configuration& configuration);

}  // namespace ContentTool
