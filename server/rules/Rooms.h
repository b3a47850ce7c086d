#pragma once

#include "server/state/World.h"

/// The rooms that players are sent to. The hub runs the match and never reports back, so a room counts as
/// open for a while after it was made.
namespace Server::Rooms {

inline constexpr int kSeats = 4;

/// Whether one more player could join the room of that seat.
bool IsOpen(const World& world, const Seat& seat, Seconds now);

}  // namespace Server::Rooms
