#pragma once

#include <optional>

#include "core/model/store/MusicPack.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::Store {

/// The store's packs. Fails at a category or a recommended pack that is no integer.
Reply<RecordList<MusicPack>> GetPackInfo();

/// Asks for the store's banners. The reply is not read, so there never is a list.
Reply<std::optional<Engine::JsonArray>> GetBannerInfo();

}  // namespace Zentile::GameRequest::Store
