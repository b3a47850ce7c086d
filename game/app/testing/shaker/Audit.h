#pragma once

#include <string>
#include <vector>

#include "server/state/World.h"

namespace Zentile::Shaker {

/// Compares the game's copies, and what the screen shows of them, with the player as the service has stored
/// them. Gives a sentence for every difference.
std::vector<std::string> Audit(const Server::Player& stored);

}  // namespace Zentile::Shaker
