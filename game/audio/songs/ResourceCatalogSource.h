#pragma once

#include <optional>
#include <vector>

#include "audio/songs/ResourceSpecification.h"
#include "engine/task/Task.h"

namespace Zentile {

/// Where the `SoundAssetPool` gets its catalogue. A service: the game server's command, for the folders below
/// the request layer.
class ResourceCatalogSource {
public:
    virtual ~ResourceCatalogSource() = default;

    /// Asks the server for the catalogue; none when the command's result is a failure. What the request layer
    /// raises is passed on.
    virtual Engine::Task<std::optional<std::vector<ResourceSpecification>>> Fetch() = 0;
};

}  // namespace Zentile
