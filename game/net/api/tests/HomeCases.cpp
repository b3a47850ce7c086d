/*
 * Tabulates what the mission, friend, present, news and message commands must send and how their
 * replies must be read. An entry pairs a call with its parameters, a reply and the contents
 * expected from it, and its rules name the keys that depart from the usual treatment. HomeCases()
 * returns the table by value; GoldenTest.cpp joins it to the other groups and replays the entries,
 * damaging the replies key by key. The constants above the table are JSON texts that several
 * entries, or an entry and its variant, have in common.
 */
#include "net/api/Friend.h"
#include "net/api/Message.h"
#include "net/api/Mission.h"
#include "net/api/News.h"
#include "net/api/Present.h"
#include "net/api/tests/GoldenPieces.h"

namespace Zentile::GameRequest::Golden {
namespace {

// What several commands share. What a piece becomes when it is read has its name with "Read".

const std::string kBox =
    R"("present_list": [{"present_id": 1, "title": "T", "description": "D", "item_id": 3, "num": 50,
                         "limit_date": 1001}])";
// The whole list as it is read, whereas kBox is a bare member that needs braces around it. The
// values of the entry all differ, so a mix-up of two keys would show: num 50 must arrive as Count
// and item_id 3 as ItemId. A date is written with "@", so 1001 becomes "@1001" and cannot pass for
// a plain number.
const std::string kBoxRead =
    R"([{"Identifier": 1, "Title": "T", "Description": "D", "ItemId": 3, "Count": 50,
         "LimitDate": "@1001"}])";
// Shares no value with kBox, so present.GetPresentBoxStatus, whose reply holds both lists, would
// show it if box and history were exchanged.
const std::string kHistory =
    R"("receive_list": [{"present_id": 2, "title": "U", "description": "E", "item_id": 4, "num": 6,
                         "get_date": 1002}])";
// Entries of the history are read into the same members as those of the box, so LimitDate holds
// get_date here: 1002 becomes "@1002".
const std::string kHistoryRead =
    R"([{"Identifier": 2, "Title": "U", "Description": "E", "ItemId": 4, "Count": 6, "LimitDate": "@1002"}])";

// The date comes from "1970-01-02 09:00:00". A time without an offset is read as nine hours ahead
// of UTC, so this is midnight UTC on 2 January, 86400 seconds after the start of 1970. The second
// news variant searches the expected contents for this very text, so both must use the constant: a
// copy with other spacing would not be found.
const std::string kArticleRead =
    R"({"Identifier": 5, "Title": "T", "Date": "@86400", "Link": "P", "Category": 6, "Browsed": 1,
        "CategoryIconPath": "I", "Pickup": 2})";

}  // namespace

// Sample values in a reply have to differ from 0, "" and empty lists, because a key counts as read
// only if zeroing it changes the outcome. That is also why expires_date of user.SearchPlayerData
// is marked Ignored: the reply says 1001, yet ExpireDate stays "@0". A command may have several
// entries, one for each way to call it; user.AllowFriend sends response_flg 1 for PermitFriend and
// 2 for RejectFriend.
std::vector<Case> HomeCases() {
    // The failure text is what the contents must be when there is no data, so it follows the type
    // that is read: {} for an object, [] for a list, "" for a text. In the news variants,
    // 01:00:00+01:00 is the same moment as the sample's date but keeps its offset, giving
    // "@86400+3600", while a date written 01/02/1970 cannot be read and drops its article, leaving
    // "[]" with hasData still true. KeepsStrays at reward_list means that a 7 among the rewards is
    // read like an empty reward instead of being dropped.
    return {
        // Mission
        {.command = "mission.GetMissionInfo",
         .call = Mission::GetMissionInfo,
         .reply =
             R"({"mission_list": [{"id": 9, "group_id": 8, "title": "T", "comment": "C", "progress": 6,
                                   "quota": 7, "status": 1, "tag_type": 2,
                                   "reward_list": [{"reward_kind": 3, "reward": 50}]}],
                 "tag_list": [{"tag_type": 2, "changed": 1}],
                 "event_list": [{"group_id": 8, "banner_id": 4, "start_date": 1001, "end_date": -1}]})",
         .contents =
             R"({"missions": [{"Identifier": 9, "GroupId": 8, "Title": "T", "Comment": "C", "Progress": 6,
                               "Quota": 7, "Status": 1, "TagType": 2,
                               "Rewards": [{"ItemId": 3, "Count": 50}]}],
                 "tagInfos": [{"Identifier": 2, "IsChanged": true}],
                 "eventInfos": [{"Identifier": 8, "BannerId": 4, "BeginDateTime": "@1001",
                                 "EndDateTime": "@-1"}]})",
         .failure = "{}",
         .mayHaveNothing = true,
         .rules = {{"reward_list", KeepsStrays}, {"changed", TrueUnlessZero}}},
        {.command = "mission.ChangeTagInfo",
         .call =
             [] {
                 // One flag is true and the other false, so both written forms, 1 and 0, are
                 // checked. The tags must be sent in the order given, since the comparison sorts
                 // the keys of objects but not the elements of lists.
                 const MissionTagSpecification tags[] = {{MissionTagType::Event, true},
                                                         {MissionTagType::Daily, false}};
                 // The array ends with this lambda, before the returned task is awaited, so
                 // ChangeTagInfo has to take what it needs from it during the call. The same holds
                 // for the temporary vectors passed to ReceiveMissionReward, ReceivePresent and
                 // ReceiveNews below.
                 return Mission::ChangeTagInfo(tags);
             },
         .params = R"({"tag_list": [{"tag_type": 2, "changed": 1}, {"tag_type": 1, "changed": 0}]})"},
        {.command = "mission.ReceiveMissionReward",
         .call = [] { return Mission::ReceiveMissionReward(std::vector{9, 4}); },
         .params = R"({"id_list": [{"mission_id": 9}, {"mission_id": 4}]})",
         .reply = R"({"description": "D"})",
         .contents = R"("D")",
         .failure = R"("")"},
        {.command = "mission.ReceiveMissionReward",
         .call = [] { return Mission::ReceiveMissionReward(9); },
         .params = R"({"id_list": [{"mission_id": 9}]})",
         .reply = R"({"description": "D"})",
         .contents = R"("D")",
         .failure = R"("")"},

        // Friend
        {.command = "user.GetFriendList",
         .call = Friend::GetFriendList,
         .reply =
             R"({"friend_cnt_limit": 30, "apply_cnt_limit": 20, "unapproved_cnt_limit": 10,
                 "friend_list": [{"friend_player_id": "P2", "friend_name": "Ren", "friend_lv": 3,
                                  "friend_status": 2, "matching_room_id": "R1", "matching_music_id": 7,
                                  "new_flg": 1}],
                 "apply_list": [{"apply_player_id": "P3", "apply_name": "Sora", "apply_lv": 4,
                                 "expires_date": 1001}],
                 "unapproved_list": [{"unapproved_player_id": "P4", "unapproved_name": "Yui",
                                      "unapproved_lv": 5, "unapproved_new_flg": 1, "expires_date": 1002}]})",
         .contents =
             R"({"FriendCapcity": 30, "RequestCapacity": 20, "ReceivedCapacity": 10,
                 "Friends": [{"Identifier": "P2", "Name": "Ren", "Level": 3, "Status": 2, "roomId": "R1",
                              "music": {"Identifier": 7}, "NewFriendFlag": true}],
                 "ApplyingFriends": [{"Identifier": "P3", "Name": "Sora", "Level": 4,
                                      "ExpireDate": "@1001"}],
                 "WaitingFriends": [{"Identifier": "P4", "Name": "Yui", "Level": 5, "IsNotRead": true,
                                     "ExpireDate": "@1002"}]})",
         .mayHaveNothing = true,
         .rules = {{"new_flg", TrueUnlessZero}, {"unapproved_new_flg", TrueUnlessZero}}},
        {.command = "user.SearchPlayerData",
         .call = [] { return Friend::SearchFriendId("P3"); },
         .params = R"({"req_player_id": "P3"})",
         .reply = R"({"friend_player_id": "P4", "friend_name": "Yui", "friend_lv": 5, "expires_date": 1001})",
         .contents = R"({"Identifier": "P4", "Name": "Yui", "Level": 5, "ExpireDate": "@0"})",
         .rules = {{"expires_date", Ignored}}},
        {.command = "user.RequestFriend",
         .call = [] { return Friend::FollowRequest("P3"); },
         .params = R"({"req_friend_player_id": "P3"})"},
        {.command = "user.CancelFriendRequest",
         .call = [] { return Friend::CancelRequest("P3"); },
         .params = R"({"req_friend_player_id": "P3"})"},
        {.command = "user.DelFriend",
         .call = [] { return Friend::Unfollow("P3"); },
         .params = R"({"del_friend_player_id": "P3"})"},
        {.command = "user.AllowFriend",
         .call = [] { return Friend::PermitFriend("P3"); },
         .params = R"({"req_friend_player_id": "P3", "response_flg": 1})"},
        {.command = "user.AllowFriend",
         .call = [] { return Friend::RejectFriend("P3"); },
         .params = R"({"req_friend_player_id": "P3", "response_flg": 2})"},
        {.command = "user.UpdateUnapprovedList",
         .call = [] { return Friend::ReadWaitingFriendInfo("P3"); },
         .params = R"({"req_friend_player_id": "P3"})"},
        {.command = "user.UpdateFriendNewFlg",
         .call = [] { return Friend::UpdateFriendNewFlg("P3"); },
         .params = R"({"req_friend_player_id": "P3"})"},

        // Present, News, Message
        {.command = "present.GetPresentBoxStatus",
         .call = Present::GetPresentBoxStatus,
         .reply = "{" + kBox + ", " + kHistory + "}",
         .contents = R"({"box": )" + kBoxRead + R"(, "history": )" + kHistoryRead + "}",
         .failure = "{}",
         .mayHaveNothing = true,
         .rules = {{"present_list", NoDataIfUnusable | MayBeLeftOut},
                   {"receive_list", NoDataIfUnusable | MayBeLeftOut}}},
        {.command = "present.GetPresentList",
         .call = Present::GetPresentList,
         .reply = "{" + kBox + "}",
         .contents = kBoxRead,
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"present_list", NoDataIfUnusable | MayBeLeftOut}}},
        {.command = "present.GetHistory",
         .call = Present::GetHistory,
         .reply = "{" + kHistory + "}",
         .contents = kHistoryRead,
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"receive_list", NoDataIfUnusable | MayBeLeftOut}}},
        {.command = "present.ReceivePresent",
         .call = [] { return Present::ReceivePresent(9); },
         .params = R"({"present_id_list": [{"present_id": 9}]})",
         .reply = R"({"description": "D"})",
         .contents = R"("D")",
         .failure = R"("")"},
        {.command = "present.ReceivePresent",
         .call = [] { return Present::ReceivePresent(std::vector<int>()); },
         .params = R"({"present_id_list": []})",
         .reply = R"({"description": "D"})",
         .contents = R"("D")",
         .failure = R"("")"},
        {.command = "news.GetNewsInfo",
         .call = News::GetNewsInfo,
         .reply =
             R"({"news_info_list": [{"id": 5, "title": "T", "start_date": "1970-01-02 09:00:00",
                                     "news_file_path": "P", "category": 6, "view_flg": 1, "icon_path": "I",
                                     "pick_up_flg": 2}]})",
         .contents = "[" + kArticleRead + "]",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"news_info_list", NoDataIfUnusable | MayBeLeftOut}},
         .variants = {Replacing("09:00:00", "01:00:00+01:00").Changes("@86400", "@86400+3600"),
                      Replacing("1970-01-02", "01/02/1970").Changes(kArticleRead, "")}},
        {.command = "news.BrowsedNews",
         .call = [] { return News::ReceiveNews(std::vector{9, 4}); },
         .params = R"({"id_list": [{"id": 9}, {"id": 4}]})",
         .reply = R"({"description": "D"})",
         .contents = R"("D")",
         .failure = R"("")"},
        {.command = "message.GetMessageList",
         .call = Message::GetMessageList,
         .reply =
             R"({"message_list": [{"message_id": 5, "type": 2, "status": 1, "title": "T", "message": "M"}]})",
         .contents = R"([{"Identifier": 5, "Type": 2, "Status": 1, "Title": "T", "Message": "M"}])",
         .failure = "[]",
         .mayHaveNothing = true,
         .rules = {{"message_list", NoDataIfUnusable | MayBeLeftOut | KeepsStrays}}},
        {.command = "message.SetRead",
         .call = [] { return Message::SetRead(5); },
         .params = R"({"message_id": 5})",
         .reply = R"({"description": "D"})",
         .failure = R"("")"},
    };
}

}  // namespace Zentile::GameRequest::Golden
