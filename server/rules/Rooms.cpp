/*
 * Tells whether a player's room can still be joined, and whether a player sits in a room, by the
 * hub's report and the seats stored with the players.
 */
#include "server/rules/Rooms.h"

#include <algorithm>

namespace Server::Rooms {
namespace {

bool IsYoung(const MatchRules& rules, const Seat& seat, Seconds now) {
    return now < seat.roomOpenedAt + (seat.isForFriends ? rules.friendWait : rules.randomWait);
}

}  // namespace

bool IsOpen(const Master& master, const Site& site, const World& world, const Player& player, Seconds now) {
    const Seat& seat = player.seat;
    if (seat.room.empty()) return false;
    const std::optional<RoomReport> report = site.ReportOn(seat.room);
    const auto holdsSeat = [&](const Player& one) {
        // A stored seat counts until the hub reports that player gone.
        return one.seat.room == seat.room && !(report && report->gone.contains(one.id));
    };
    return holdsSeat(player) && std::ranges::count_if(world.players, holdsSeat) < kSeats &&
           (report ? report->isWaiting : IsYoung(master.match, seat, now));
}

bool IsPresent(const Site& site, const Player& player, const std::string& room) {
    // With no hub of its own to ask, the service accepts any named room.
    if (!site.ownHub) return !room.empty();
    const std::optional<RoomReport> report = site.ReportOn(room);
    return report && !report->isFinished && report->present.contains(player.id);
}

}  // namespace Server::Rooms
