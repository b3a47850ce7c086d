/*
 * Finds the file in which a track is stored, from the persistent folder, the configured root and a
 * hash of the data path.
 */
#include "scenes/musicplayer/tracks/SoundAssetConfig.h"

#include "engine/app/Application.h"
#include "engine/base/Strings.h"
#include "engine/content/Registration.h"
#include "engine/crypto/Crypto.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SoundAssetConfig> registration;

}  // namespace

void SoundAssetConfig::Describe(Fields& fields) {
    fields.Optional("rootDirectory", _rootDirectory);
}

std::filesystem::path SoundAssetConfig::RootPath() const {
    return Application::Current().PersistentFolder() / _rootDirectory;
}

std::filesystem::path SoundAssetConfig::Resolve(std::string_view relativePath) const {
    // Hex digits hold no separators, so "Tracks/1.ogg.bytes" gives no subfolder. Files already
    // stored are found only while this naming stays the same.
    return RootPath() / ToHex(Crypto::Sha256(AsBytes(ToLower(relativePath))));
}

}  // namespace Zentile
