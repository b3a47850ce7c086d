#pragma once

#include <filesystem>

#include "engine/content/Asset.h"

namespace Zentile {

/// A data asset that says where the music player's track files lie.
class SoundAssetConfig final : public Engine::Asset {
public:
    std::filesystem::path RootPath() const;
    /// The file of the track with that data path. It lies in the root, and is named by the SHA-256 of the
    /// path in lower case.
    std::filesystem::path Resolve(std::string_view relativePath) const;

    void Describe(Engine::Fields& fields) override;

private:
    /// The folder of the track files, relative to the persistent data folder.
    std::string _rootDirectory = "MusicPlayer";
};

}  // namespace Zentile
