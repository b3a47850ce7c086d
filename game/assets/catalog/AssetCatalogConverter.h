#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "assets/catalog/AssetBundleSpecification.h"
#include "engine/base/Result.h"

/// Converts between the catalogue's entries and its JSON text.
namespace Baskel::AssetCatalogConverter {

/// Fails for a text that is no catalogue, and for a catalogue in which one entry's file would lie outside the
/// bundle folder or has an absurd size. A member that an entry lacks reads as empty or 0.
Engine::Result<std::vector<AssetBundleSpecification>> Parse(std::string_view serialized);

/// Deciphers the catalogue file of that name, and parses it as `Parse` does.
Engine::Result<std::vector<AssetBundleSpecification>> ParseFile(std::string_view fileName,
                                                                Engine::ByteView file);

std::string Serialize(std::span<const AssetBundleSpecification> assetBundles);

}  // namespace Baskel::AssetCatalogConverter
