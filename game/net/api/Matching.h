#pragma once

#include <optional>
#include <string>

#include "core/model/player/MultiplayRoom.h"
#include "core/model/player/RandomMatchingMethod.h"
#include "net/api/Reply.h"

/// Getting a room for a match. The match itself runs on the hub that the room names.
namespace Zentile::GameRequest::Matching {

/// What the server chose for a match within a band of levels.
struct RandomMusicAssignment {
    int Music = 0;
    std::string Fumen;
    MultiplayRoom Room;
};

Reply<std::optional<MultiplayRoom>> CreateFriendRoom(int music, const std::string& fumen);
Reply<std::optional<MultiplayRoom>> JoinFriendRoom(const std::string& room, int music);
Reply<std::optional<MultiplayRoom>> JoinRandomRoom(int music);

/// Joins a match on a song that the server chooses. `matching` is the id of one of the bands that
/// `GetRandomMatchingInfo` lists.
Reply<std::optional<RandomMusicAssignment>> JoinMusicRandomRoom(int matching);
Reply<std::optional<RecordList<RandomMatchingMethod>>> GetRandomMatchingInfo();

}  // namespace Zentile::GameRequest::Matching
