/*
 * Derives stamina on demand from a stored count and the moment since which it recovers, and turns
 * experience into levels. `Recovered` does the arithmetic for both views of stamina, with and
 * without the price of the open play.
 */
#include "server/rules/Growth.h"

#include <algorithm>

#include "server/Refusal.h"

namespace Server::Growth {
namespace {

Stamina Recovered(const Master& master, const Player& player, Stamina before, Seconds now) {
    const auto [points, updatedAt] = before;
    const int capacity = StaminaCapacity(master, player);
    const Seconds recovered = (now - updatedAt) / master.stamina.secondsPerPoint;
    // At capacity the count of time starts afresh, so time spent full earns nothing later. Points
    // beyond the capacity are kept.
    if (points + recovered >= capacity) return {std::max(points, capacity), now};
    // With 300 seconds per point, 3 points noted at 1000 are 5 points at 1700, dated 1600: the 100
    // seconds towards the next point are not lost.
    return {points + static_cast<int>(recovered), updatedAt + recovered * master.stamina.secondsPerPoint};
}

}  // namespace

int StaminaCapacity(const Master& master, const Player& player) {
    return master.stamina.capacity + master.stamina.capacityPerLevel * (player.level - 1);
}

Stamina StaminaAt(const Master& master, const Player& player, Seconds now) {
    return Recovered(master, player, player.stamina, now);
}

void AddStamina(const Master& master, Player& player, int points, Seconds now) {
    const Stamina unspent = StaminaWithoutOpenPlay(master, player, now);
    player.stamina = StaminaAt(master, player, now);
    // The price shrinks to what giving up the play would still bring back. With capacity 10, 8
    // points, a price of 5 and time for 3 more points, stamina is 10 and unspent 13, so 3 remain.
    // It must be set before the new points are added.
    player.openPlay.price = unspent.points - player.stamina.points;
    player.stamina.points += points;
}

Stamina StaminaWithoutOpenPlay(const Master& master, const Player& player, Seconds now) {
    const auto [points, updatedAt] = player.stamina;
    return Recovered(master, player, {points + player.openPlay.price, updatedAt}, now);
}

void PayForPlay(const Master& master, Player& player, int price, Seconds now) {
    const auto [points, updatedAt] = StaminaWithoutOpenPlay(master, player, now);
    Require(points >= price, Refusals::kShortOfStamina);
    player.stamina = {points - price, updatedAt};
    player.openPlay = {};
}

int ExperienceSpan(const Master& master, const Player& player) {
    // Level 1 uses the first entry; levels past the end use the last.
    return master.levels[std::min<std::size_t>(player.level, master.levels.size()) - 1];
}

int AddExperience(const Master& master, Player& player, int experience, Seconds now) {
    const int before = player.level;
    player.experience += experience;
    while (player.level < std::ssize(master.levels) && player.experience >= ExperienceSpan(master, player)) {
        player.experience -= ExperienceSpan(master, player);
        AddStamina(master, player, StaminaCapacity(master, player), now);
        ++player.level;
    }
    // This matters only at the top level, where experience stops at a full span.
    player.experience = std::min(player.experience, ExperienceSpan(master, player));
    return player.level - before;
}

}  // namespace Server::Growth
