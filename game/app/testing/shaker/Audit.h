#pragma once

#include <string>
#include <vector>

#include "server/state/Player.h"

/// Compares the game's copies with the player as the service has stored them. Each gives a sentence for every
/// difference.
namespace Zentile::Shaker::Audit {

/// Compares currencies and other items, level, experience and stamina.
std::vector<std::string> OfPossessions(const Server::Player& stored);
/// Compares name, settings, plays, won charts, packs, bookmarks, presents and friends.
std::vector<std::string> OfRecords(const Server::Player& stored);
/// Compares the missions, which the game fetches whenever it comes home, and only then.
std::vector<std::string> OfMissions(const Server::Player& stored);

}  // namespace Zentile::Shaker::Audit
