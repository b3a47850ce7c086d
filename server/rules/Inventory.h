#pragma once

#include "server/state/Player.h"

/// A player's items. Each of the two currencies is two items, one paid for and one free; either id stands for
/// both in a price.
namespace Server::Inventory {

inline constexpr int kPaidBlock = 1;
inline constexpr int kFreeBlock = 2;
inline constexpr int kPaidCoin = 3;
inline constexpr int kFreeCoin = 4;

/// The most that a player can hold of each item.
inline constexpr int kCapacity = 999'999;

struct Payment {
    int free = 0;
    int paid = 0;
};

/// Adds the items to the player's, and returns the count that did not fit.
int Give(Player& player, ItemCount items);

int Spendable(const Player& player, int item);
/// How a price would be met: the free part of a currency goes first.
Payment Split(const Player& player, ItemCount price);
/// Takes the price from the player as `Split` says. Refuses when the player has too little.
Payment Pay(Player& player, ItemCount price);
/// As `Pay`, with that very item: the other part of its currency does not help out.
void PayExactly(Player& player, ItemCount price);

/// The first item with that ability, and that value unless it is 0, of which the player has any; else null.
const Item* FindHeld(const Master& master, const Player& player, Ability ability, int value = 0);
/// Uses up one such item, or refuses.
void Use(const Master& master, Player& player, Ability ability, int value = 0);

/// A text for the player, with a line for each item received.
std::string Describe(const Master& master, const std::vector<ItemCount>& received);

}  // namespace Server::Inventory
