#pragma once

#include "server/state/Player.h"

/// Stamina and levels.
namespace Server::Growth {

int StaminaCapacity(const Master& master, const Player& player);
/// The player's stamina at `now`, with the points that time has brought back. `updatedAt` is the start of the
/// point under way.
Stamina StaminaAt(const Master& master, const Player& player, Seconds now);
/// Adds points, even beyond the capacity: that limits only what time brings back.
void AddStamina(const Master& master, Player& player, int points, Seconds now);

/// The stamina as it would be if the open play had never been paid for. That is what another play may cost:
/// whoever enters a play also closes it, so one that is still open then was never entered.
Stamina StaminaWithoutOpenPlay(const Master& master, const Player& player, Seconds now);
/// Gives up the open play, whose price comes back, and takes that of another. Refuses when the player has too
/// little.
void PayForPlay(const Master& master, Player& player, int price, Seconds now);

int ExperienceSpan(const Master& master, const Player& player);
/// Adds experience and returns the number of levels gained, each of which adds a full measure of stamina.
int AddExperience(const Master& master, Player& player, int experience, Seconds now);

}  // namespace Server::Growth
