#include "server/rules/Rooms.h"

#include <algorithm>

namespace Server::Rooms {

bool IsOpen(const World& world, const Seat& seat, Seconds now) {
    const Seconds wait = seat.isForFriends ? 3 * kMinute : kMinute / 3;
    const auto taken =
        std::ranges::count(world.players, seat.room, [](const Player& one) { return one.seat.room; });
    return !seat.room.empty() && now < seat.roomOpenedAt + wait && taken < kSeats;
}

}  // namespace Server::Rooms
