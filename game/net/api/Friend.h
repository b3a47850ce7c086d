#pragma once

#include <optional>
#include <string>

#include "core/model/player/FriendSpecification.h"
#include "net/api/Reply.h"

/// The commands about friends. Every `player` is the text of a player's id.
namespace Zentile::GameRequest::Friend {

/// The player's friends and friend requests: three lists, each with the most entries that it may hold.
struct FriendList {
    RecordList<FriendSpecification> Friends;
    int FriendCapcity = 0;
    RecordList<ApplyingFriendSpecification> ApplyingFriends;  ///< The requests sent.
    int RequestCapacity = 0;
    RecordList<WaitingFriendSpecification> WaitingFriends;  ///< The requests received.
    int ReceivedCapacity = 0;
};

enum class AllowFriendFlag { None = 0, Permitted = 1, Rejected = 2 };

/// Fetches the three lists; an absent one means that there are none of its kind. The friends' songs are
/// looked up in the `SongCatalogue` as the reply arrives.
Reply<std::optional<FriendList>> GetFriendList();

/// Finds a player by id. The result is `DataError` when there is no such player.
Reply<Record<ApplyingFriendSpecification>> SearchFriendId(const std::string& player);

Reply<> FollowRequest(const std::string& player);
Reply<> CancelRequest(const std::string& player);
Reply<> Unfollow(const std::string& player);

/// Answers a received request.
Reply<> DealFriendRequst(const std::string& player, AllowFriendFlag flag);
Reply<> PermitFriend(const std::string& player);
Reply<> RejectFriend(const std::string& player);

/// These clear `IsNotRead` of a received request and `NewFriendFlag` of a friend.
Reply<> ReadWaitingFriendInfo(const std::string& player);
Reply<> UpdateFriendNewFlg(const std::string& player);

}  // namespace Zentile::GameRequest::Friend
