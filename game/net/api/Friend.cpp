/*
 * Sends the friend commands and reads the replies that carry players. `GetFriendList` reads three
 * lists with one reader each, since the server prefixes the keys of each list differently. The
 * commands that change something return a plain `Reply<>` and leave lists fetched earlier as they
 * were, so a caller that wants the new state must update its copy or fetch again.
 */
#include "net/api/Friend.h"

#include "core/util/DateTimeConverter.h"
#include "engine/lifetime/Services.h"
#include "net/api/Catalogues.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Friend {
namespace {

// The song is resolved here and not by the user of the record, so the `SongCatalogue` service must
// be available when the reply is read.
Record<FriendSpecification> ReadFriend(Parser entry) {
    return MakeRecord<FriendSpecification>({
        .Identifier = entry.OptionalText("friend_player_id"),
        .Name = entry.Text("friend_name"),
        .Level = entry.Int("friend_lv"),
        .Status = entry.Enum<FriendSpecification::OnlineStatus>("friend_status"),
        .roomId = entry.Text("matching_room_id"),
        .music = Services::Get<SongCatalogue>().FindSong(entry.Int("matching_music_id")),
        .NewFriendFlag = entry.Int("new_flg") != 0,
    });
}

// Requests sent and received are kept apart by their keys, "apply_" here and "unapproved_" in
// `ReadReceivedRequest`, while both take their deadline from "expires_date".
Record<ApplyingFriendSpecification> ReadSentRequest(Parser entry) {
    return MakeRecord<ApplyingFriendSpecification>({
        .Identifier = entry.OptionalText("apply_player_id"),
        .Name = entry.Text("apply_name"),
        .Level = entry.Int("apply_lv"),
        .ExpireDate = entry.Date("expires_date"),
    });
}

Record<WaitingFriendSpecification> ReadReceivedRequest(Parser entry) {
    return MakeRecord<WaitingFriendSpecification>({
        .Identifier = entry.OptionalText("unapproved_player_id"),
        .Name = entry.Text("unapproved_name"),
        .Level = entry.Int("unapproved_lv"),
        .IsNotRead = entry.Int("unapproved_new_flg") != 0,
        .ExpireDate = entry.Date("expires_date"),
    });
}

// A search result comes with the keys of a friend, but is given the type of a sent request. No
// deadline is read from it, so `ExpireDate` is filled with the conversion of 0 and must not be
// taken for a real one.
Record<ApplyingFriendSpecification> ReadFoundPlayer(Parser result) {
    return MakeRecord<ApplyingFriendSpecification>({
        .Identifier = result.OptionalText("friend_player_id"),
        .Name = result.Text("friend_name"),
        .Level = result.Int("friend_lv"),
        .ExpireDate = DateTimeConverter::ToLocalizedDateTime(0),
    });
}

}  // namespace

Reply<std::optional<FriendList>> GetFriendList() {
    return AskIfAny<std::optional<FriendList>>("user.GetFriendList", {}, [](Parser result) {
        // The reader returns a value for whatever result it is given; a missing list does not turn
        // the whole reply into an empty one.
        return FriendList{
            .Friends = result.Objects("friend_list", ReadFriend),
            .FriendCapcity = result.Int("friend_cnt_limit"),
            .ApplyingFriends = result.Objects("apply_list", ReadSentRequest),
            .RequestCapacity = result.Int("apply_cnt_limit"),
            .WaitingFriends = result.Objects("unapproved_list", ReadReceivedRequest),
            .ReceivedCapacity = result.Int("unapproved_cnt_limit"),
        };
    });
}

Reply<Record<ApplyingFriendSpecification>> SearchFriendId(const std::string& player) {
    return Ask<Record<ApplyingFriendSpecification>>("user.SearchPlayerData", {{"req_player_id", player}},
                                                    ReadFoundPlayer);
}

Reply<> FollowRequest(const std::string& player) {
    return Send("user.RequestFriend", {{"req_friend_player_id", player}});
}

Reply<> CancelRequest(const std::string& player) {
    return Send("user.CancelFriendRequest", {{"req_friend_player_id", player}});
}

Reply<> Unfollow(const std::string& player) {
    return Send("user.DelFriend", {{"del_friend_player_id", player}});
}

// `PermitFriend` and `RejectFriend` both end here and differ only in the flag, 1 or 2, so a change
// to the command's parameters reaches both.
Reply<> DealFriendRequst(const std::string& player, AllowFriendFlag flag) {
    return Send("user.AllowFriend", {{"req_friend_player_id", player}, {"response_flg", flag}});
}

Reply<> PermitFriend(const std::string& player) {
    return DealFriendRequst(player, AllowFriendFlag::Permitted);
}

Reply<> RejectFriend(const std::string& player) {
    return DealFriendRequst(player, AllowFriendFlag::Rejected);
}

Reply<> ReadWaitingFriendInfo(const std::string& player) {
    return Send("user.UpdateUnapprovedList", {{"req_friend_player_id", player}});
}

Reply<> UpdateFriendNewFlg(const std::string& player) {
    return Send("user.UpdateFriendNewFlg", {{"req_friend_player_id", player}});
}

}  // namespace Zentile::GameRequest::Friend
