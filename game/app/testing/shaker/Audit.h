#pragma once

#include "app/testing/shaker/Mischief.h"

namespace Zentile::Shaker {

/// Compares the game's copies with the player as the service has stored them, but for those that are in
/// doubt. Gives a sentence for every difference.
std::vector<std::string> Audit(const Server::Player& stored, const Mischief::Doubts& doubts);

}  // namespace Zentile::Shaker
