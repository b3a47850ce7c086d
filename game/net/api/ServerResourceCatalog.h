#pragma once

#include "audio/songs/ResourceCatalogSource.h"

namespace Zentile::GameRequest {

/// The song-audio pool's way to `Music::GetMusicResourceCatalog`; start-up provides it. A success without its
/// list counts as a failure, so that the pool keeps the catalogue it has.
class ServerResourceCatalog final : public ResourceCatalogSource {
public:
    Engine::Task<std::optional<std::vector<ResourceSpecification>>> Fetch() override;
};

}  // namespace Zentile::GameRequest
