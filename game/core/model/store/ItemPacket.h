#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/time/DateTime.h"

namespace Zentile {

/// The item ids of the two currencies, each paid and free. What a player holds of one is the sum of both.
enum class EmbeddedItemCode { zBlock = 1, zBlockFree = 2, Coin = 3, CoinFree = 4 };

/// How the reward of a play was obtained. `None` for every other packet.
enum class AcquisitionMethod { None = 0, PlayReward = 1, PlayLottery = 2 };

/// A quantity of one item.
struct ItemPacket {
    int Item = 0;
    int Count = 0;
    AcquisitionMethod Acquisition{};
    std::optional<Engine::DateTime> Deadline;

    static ItemPacket Of(EmbeddedItemCode currency, int count) { return {static_cast<int>(currency), count}; }

    bool operator==(const ItemPacket&) const = default;
};

namespace PossesionSupport {

/// Possessions as they are shown. Each currency is one total, under its free id. An item is summed into its
/// first entry unless that has a deadline; then every later packet of it stands alone.
std::vector<ItemPacket> Summarize(std::span<const ItemPacket> packets);

}  // namespace PossesionSupport
}  // namespace Zentile
