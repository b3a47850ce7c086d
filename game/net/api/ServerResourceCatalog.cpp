/*
 * Fetches the resource catalogue through the music command and reduces the response to its
 * contents, or to nothing when it has no data.
 */
#include "net/api/ServerResourceCatalog.h"

#include "net/api/Music.h"

namespace Zentile::GameRequest {

Engine::Task<std::optional<std::vector<ResourceSpecification>>> ServerResourceCatalog::Fetch() {
    auto response = co_await Music::GetMusicResourceCatalog();
    if (!response.HasData) co_return std::nullopt;
    co_return std::move(response.Contents);
}

}  // namespace Zentile::GameRequest
