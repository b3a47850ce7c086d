/*
 * Puts gifts into a player's box with a date of expiry, and tells which still wait there.
 */
#pragma once

#include "server/state/Player.h"

namespace Server::Presents {

inline constexpr Seconds kLife = 30 * kDay;

/// Puts the gift into the player's box.
inline void Send(Player& player, const Gift& gift, Seconds now) {
    // Ids count up from 1 by the size of the box, so they rely on presents staying in it.
    const int id = static_cast<int>(player.presents.size()) + 1;
    player.presents.push_back({id, gift.title, gift.description, gift.content, now + kLife});
}

inline bool IsWaiting(const Present& present, Seconds now) {
    return present.receivedAt == 0 && now < present.expiresAt;
}

}  // namespace Server::Presents
