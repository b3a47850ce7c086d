#pragma once

#include <filesystem>
#include <string>

namespace ContentTool {

/// What a packed file holds, a line for each thing: the bundles of a catalogue, or the assets of a bundle.
/// A bundle's key comes from the catalogue beside it.
std::string List(const std::filesystem::path& file);

}  // namespace ContentTool
