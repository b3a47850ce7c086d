#pragma once

#include <string>

#include "core/model/Music.h"
#include "core/model/player/UserIdentifier.h"
#include "engine/time/DateTime.h"

namespace Zentile {

struct FriendSpecification {
    enum class OnlineStatus { Sleep = 0, WaitMatching = 1, PlayMatching = 2 };

    UserIdentifier Identifier;
    std::string Name;
    int Level = 0;
    OnlineStatus Status{};
    /// The friend's room and its song as the server sent them, also when it can no longer be joined.
    std::string roomId;
    Record<Music> music;
    bool NewFriendFlag = false;

    /// Whether the friend waits in a room that can be joined. Else there is neither room nor song.
    bool IsEnableMatching() const { return Status == OnlineStatus::WaitMatching; }
    std::string PlayingRoomId() const { return IsEnableMatching() ? roomId : ""; }
    Record<Music> PlayingMusic() const { return IsEnableMatching() ? music : nullptr; }
};

/// A player whom this one has asked to be a friend, or has found by a search.
struct ApplyingFriendSpecification {
    UserIdentifier Identifier;
    std::string Name;
    int Level = 0;
    Engine::DateTime ExpireDate;
};

/// A player who waits for this one's answer.
struct WaitingFriendSpecification {
    UserIdentifier Identifier;
    std::string Name;
    int Level = 0;
    bool IsNotRead = false;
    Engine::DateTime ExpireDate;
};

}  // namespace Zentile
