#pragma once

#include <vector>

#include "core/model/player/LevelProperty.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::Level {

/// The experience that each level requires, in the server's order.
Reply<std::vector<LevelProperty>> GetMsLevelInfo();

}  // namespace Zentile::GameRequest::Level
