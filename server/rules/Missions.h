#pragma once

#include "server/state/Player.h"

namespace Server::Missions {

/// The numbers are those of the wire.
enum class Status { NotAchieved = 0, Achieved = 1, Received = 2 };

/// False for a mission of an event that is not running.
bool IsOpen(const Master& master, const Mission& mission, Seconds now);
MissionProgress ProgressOf(const Player& player, const Mission& mission, Seconds now);
Status StatusOf(const Player& player, const Mission& mission, Seconds now);

/// Counts the deed for each open mission that still asks for it, and returns those missions.
std::vector<const Mission*> Count(const Master& master, Player& player, Deed deed, Seconds now);

/// Sends the player the rewards that were earned and can no longer be fetched: those of daily missions of a
/// former day, and of events that have ended. Call it before anything else looks at the player's missions.
void SendUnfetched(const Master& master, Player& player, Seconds now);

}  // namespace Server::Missions
