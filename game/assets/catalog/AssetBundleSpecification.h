#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Bytes.h"
#include "engine/crypto/Crypto.h"

namespace Baskel {

/// One entry of the catalogue.
struct AssetBundleSpecification {
    /// The bundle's name, which is also the password and the salt of its file's key.
    std::string bundleName;
    /// The paths of the bundle's assets, in lower case and without the "assets/" that they have inside the
    /// bundle.
    std::vector<std::string> assetPaths;
    /// The bundles that are loaded before this one, in that order.
    std::vector<std::string> dependencies;
    /// The checksum of the deciphered file.
    std::uint32_t crc = 0;
    /// The token of the current file.
    std::string hash;
    /// The file's size, in bytes.
    std::int64_t size = 0;
    std::string expire;
    std::string label;
    /// Where the file lies, below the content server's address and below the device's bundle folder.
    std::string publishPath;

    bool operator==(const AssetBundleSpecification&) const = default;
};

/// Entries are shared, so those of a download or of a loaded bundle outlast a reload of the catalogue.
using CatalogEntry = std::shared_ptr<const AssetBundleSpecification>;

/// What tells one version of a bundle file from another: the SHA-1 of the file as it is stored, enciphered.
inline std::string TokenOf(Engine::ByteView file) {
    return Engine::ToHex(Engine::Crypto::Sha1(file));
}

}  // namespace Baskel
