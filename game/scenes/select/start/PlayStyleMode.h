#pragma once

namespace Zentile {

/// How a play is started from the selection.
enum class PlayStyleMode {
    NoPlay = 0,
    Normal = 1,
    RandomMatching = 100,
    /// In a new room that friends may join.
    FriendMatching = 101,
    /// In a friend's room, which is chosen on the menu's friend page.
    JoinFriendMatching = 102,
    /// A chart that is locked, once, after an advert.
    BonusPlay = 500,
};

}  // namespace Zentile
