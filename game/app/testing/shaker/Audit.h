#pragma once

#include "app/testing/shaker/Mischief.h"

namespace Zentile::Shaker {

/// Compares the game's copies, and what the screen shows of them, with the player as the service has stored
/// them, but for what is in doubt. Gives a sentence for every difference.
std::vector<std::string> Audit(const Server::Player& stored, const Mischief::Doubts& doubts);

}  // namespace Zentile::Shaker
