/*
 * Keeps a player's items as counts by item id, and meets prices from both parts of a currency.
 * `Pay` checks what is `Spendable`, lets `Split` divide the price and has `Take` remove each part;
 * `Use` finds a fitting item and pays one of it. The check comes before the first removal, so a
 * refused payment changes nothing.
 */
#include "server/rules/Inventory.h"

#include <fmt/core.h>

#include "server/Refusal.h"
#include "server/Search.h"

namespace Server::Inventory {
namespace {

int FreePartOf(int item) {
    return item == kPaidBlock ? kFreeBlock : item == kPaidCoin ? kFreeCoin : item;
}

/// The paid item of a currency. For what is no currency it is 0, of which nobody has any.
int PaidPartOf(int item) {
    return FreePartOf(item) == kFreeBlock ? kPaidBlock : FreePartOf(item) == kFreeCoin ? kPaidCoin : 0;
}

void Take(Player& player, int item, int count) {
    // An entry at 0 must go, because `FindHeld` takes its mere presence for possession. Taking 0
    // of something not held leaves no entry behind, so `Pay` need not skip an empty part.
    if ((player.items[item] -= count) == 0) player.items.erase(item);
}

}  // namespace

int Give(Player& player, ItemCount items) {
    // A player with 999,990 who is given 15 gets 9, and 6 are returned. With no room left, no
    // entry is touched.
    const int fitting = std::min(items.count, kCapacity - ValueIn(player.items, items.item));
    if (fitting > 0) player.items[items.item] += fitting;
    return items.count - fitting;
}

int Spendable(const Player& player, int item) {
    return ValueIn(player.items, FreePartOf(item)) + ValueIn(player.items, PaidPartOf(item));
}

Payment Split(const Player& player, ItemCount price) {
    // For a price of 50 and 30 free, this gives 30 free and 20 paid. Whether the player has those
    // 20 is not checked here; `Pay` does that beforehand.
    const int free = std::min(price.count, ValueIn(player.items, FreePartOf(price.item)));
    return {.free = free, .paid = price.count - free};
}

Payment Pay(Player& player, ItemCount price) {
    Require(Spendable(player, price.item) >= price.count, Refusals::kShortOfItems);
    const Payment payment = Split(player, price);
    Take(player, FreePartOf(price.item), payment.free);
    Take(player, PaidPartOf(price.item), payment.paid);
    return payment;
}

void PayExactly(Player& player, ItemCount price) {
    Require(ValueIn(player.items, price.item) >= price.count, Refusals::kShortOfItems);
    Take(player, price.item, price.count);
}

const Item* FindHeld(const Master& master, const Player& player, Ability ability, int value) {
    for (const Item& item : master.items) {
        const bool fits = item.ability == ability && (value == 0 || item.value == value);
        if (fits && player.items.contains(item.id)) return &item;
    }
    return nullptr;
}

void Use(const Master& master, Player& player, Ability ability, int value) {
    const Item* item = FindHeld(master, player, ability, value);
    Require(item, Refusals::kShortOfItems);
    Pay(player, {item->id, 1});
}

std::string Describe(const Master& master, const std::vector<ItemCount>& received) {
    std::string text = "受け取りました。";
    for (const auto& [id, count] : received) {
        // Ids that the master data do not know get no line.
        if (const Item* item = FindById(master.items, id)) text += fmt::format("\n{} ×{}", item->name, count);
    }
    return text;
}

}  // namespace Server::Inventory
