#pragma once

#include "server/state/Player.h"

/// Stamina and levels.
namespace Server::Growth {

int StaminaCapacity(const Master& master, const Player& player);
/// With the points that time has brought back. `updatedAt` is the start of the point under way.
Stamina StaminaAt(const Master& master, const Player& player, Seconds now);
/// The capacity limits only what time brings back.
void AddStamina(const Master& master, Player& player, int points, Seconds now);
/// Refuses when the player has too little.
void SpendStamina(const Master& master, Player& player, int points, Seconds now);

int ExperienceSpan(const Master& master, const Player& player);
/// Gives the levels gained, each of which adds a full measure of stamina.
int AddExperience(const Master& master, Player& player, int experience, Seconds now);

}  // namespace Server::Growth
