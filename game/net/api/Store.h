#pragma once

#include <optional>

#include "core/model/store/MusicPack.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::Store {

/// Fails at a category or a recommended pack that is no integer.
Reply<RecordList<MusicPack>> GetPackInfo();

/// The banners are not read: there never is a list.
Reply<std::optional<Engine::JsonArray>> GetBannerInfo();

}  // namespace Zentile::GameRequest::Store
