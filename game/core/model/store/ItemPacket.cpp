/*
 * Condenses a list of held packets into the entries to display. Each id is first mapped to the one
 * it is shown under, then the packet is either added to an earlier entry or appended, so entries
 * keep the order in which their items first appear.
 */
#include "core/model/store/ItemPacket.h"

#include <algorithm>
#include <cstdint>
#include <limits>

namespace Zentile::PossesionSupport {
namespace {

int ShownAs(int item) {
    switch (static_cast<EmbeddedItemCode>(item)) {
        case EmbeddedItemCode::zBlock: return static_cast<int>(EmbeddedItemCode::zBlockFree);
        case EmbeddedItemCode::Coin: return static_cast<int>(EmbeddedItemCode::CoinFree);
        default: return item;
    }
}

int SaturatedSum(std::int64_t a, std::int64_t b) {
    using Limits = std::numeric_limits<int>;
    // The operands are 64-bit, so the sum of two int counts cannot overflow before it is clamped.
    return static_cast<int>(std::clamp<std::int64_t>(a + b, Limits::min(), Limits::max()));
}

}  // namespace

std::vector<ItemPacket> Summarize(std::span<const ItemPacket> packets) {
    std::vector<ItemPacket> entries;
    for (const ItemPacket& packet : packets) {
        const int item = ShownAs(packet.Item);
        // Finds only the earliest entry of the item, so once that one has a deadline, later
        // packets are appended even if an undated entry follows it.
        const auto first = std::ranges::find(entries, item, &ItemPacket::Item);
        if (first != entries.end() && !first->Deadline) {
            first->Count = SaturatedSum(first->Count, packet.Count);
        } else {
            entries.push_back({.Item = item, .Count = packet.Count, .Deadline = packet.Deadline});
        }
    }
    return entries;
}

}  // namespace Zentile::PossesionSupport
