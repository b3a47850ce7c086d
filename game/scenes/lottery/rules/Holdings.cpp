/*
 * Counts what the player can pay a draw with. The counts for a single kind walk the player's
 * possessions in their order, while DrawTicketKind and PickupTicketsOfAllKinds walk the catalogue.
 */
#include "scenes/lottery/rules/Holdings.h"

#include "records/player/PlayerProperty.h"
#include "records/store/ItemAttributeRecords.h"

namespace Zentile::Lottery::Holdings {

using namespace Engine;

namespace {

int CountOfFirstKind(ItemAbility ability, int value) {
    for (const ItemPacket& packet : PlayerProperty::Possessions()) {
        const Record<ItemSpecification> item = ItemAttributeRecords::Get(packet.Item);
        if (!item || item->Ability != ability || item->Value != value) continue;
        // A kind with a count of zero is passed over so that a later one can answer: counts of 0
        // and 3 give 3, but 2 and 3 give 2, not 5.
        if (const int count = PlayerProperty::Count(packet.Item); count > 0) return count;
    }
    return 0;
}

}  // namespace

int Coins() {
    return PlayerProperty::Count(EmbeddedItemCode::Coin) + PlayerProperty::Count(EmbeddedItemCode::CoinFree);
}

Record<ItemSpecification> DrawTicketKind(int draws) {
    return FirstOf(ItemAttributeRecords::Get(ItemAbility::GachaTicket),
                   [&](const ItemSpecification& item) { return item.Value == draws; });
}

int DrawTickets(int draws) {
    return CountOfFirstKind(ItemAbility::GachaTicket, draws);
}

int PickupTickets() {
    return CountOfFirstKind(ItemAbility::PickupGachaTicket, 1);
}

int PickupTicketsOfAllKinds() {
    int count = 0;
    for (const Record<ItemSpecification>& kind : ItemAttributeRecords::Get(ItemAbility::PickupGachaTicket)) {
        // The same value as in PickupTickets, but added up: kinds with 2 and 3 tickets give 5.
        if (kind->Value == 1) count += PlayerProperty::Count(kind->Identifier);
    }
    return count;
}

}  // namespace Zentile::Lottery::Holdings
