#pragma once

namespace Zentile {

/// How a play is started from the selection.
enum class PlayStyleMode {
    NoPlay = 0,
    Normal = 1,
    RandomMatching = 100,
    /// A match in a new room that friends may join.
    FriendMatching = 101,
    /// A match in a friend's room, which is chosen on the menu's friend page.
    JoinFriendMatching = 102,
    /// One play of a locked chart, after an advert.
    BonusPlay = 500,
};

}  // namespace Zentile
