#pragma once

#include "server/Site.h"
#include "server/state/World.h"

/// The rooms that players are sent to. The service gives the seats, and follows what its hub reports. Where
/// there is no report, on another hub or before the first player has arrived, it goes by a room's age.
namespace Server::Rooms {

inline constexpr int kSeats = 4;

/// Whether the player has a seat in a room that one more could join.
bool IsOpen(const Master& master, const Site& site, const World& world, const Player& player, Seconds now);

/// Whether the player is in that room, and its match unfinished. Another hub does not tell, so there a seat
/// counts.
bool IsPresent(const Site& site, const Player& player, const std::string& room);

}  // namespace Server::Rooms
