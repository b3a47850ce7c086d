/*
 * Keeps friendships and friend requests between players, and tells a player who of the friends can
 * be joined. A pending request is stored only with its receiver, in `applicants`, so the sender's
 * view is gathered by looking through the other players. Allowing a request turns it into one
 * entry in each player's `friends`, and ending the friendship removes both. Requests run out by
 * comparison with the call's time, so an old one may still lie in the list, and code that asks
 * whether one is pending goes through RequestOf.
 */
#include "server/commands/Commands.h"
#include "server/rules/Rooms.h"

namespace Server {
namespace {

// A request is valid up to, but not including, the second that lies 14 days after it was made.
constexpr Seconds kRequestLife = 14 * kDay;

enum class Presence { Away = 0, Waiting = 1, Playing = 2 };

// Gives the stored player for changing, not a copy. Naming oneself is refused just like an unknown
// id, so callers may rely on two different players.
Player& Other(const Call& call, const char* key = "req_friend_player_id") {
    Player& other = Existing(call.world.players, call.params.Text(key), Refusals::kNoSuchPlayer);
    Require(&other != call.player, Refusals::kNoSuchPlayer);
    return other;
}

// Tells whether there was anything to remove, which some callers use as their check that the
// acquaintance existed.
bool Remove(std::vector<Acquaintance>& list, const Player& player) {
    return std::erase_if(list, [&](const Acquaintance& one) { return one.id == player.id; }) > 0;
}

/// The friend request from one player to another; null when there is none, or it has run out.
const Acquaintance* RequestOf(const Player& from, const Player& to, Seconds now) {
    const Acquaintance* request = FindById(to.applicants, from.id);
    return request && now < request->since + kRequestLife ? request : nullptr;
}

bool IsPublic(const Player& player) {
    return ValueIn(player.matchingSettings, "user_status_setting") != 0;
}

// A player who isn't public appears as away whatever he does. Waiting is tested before playing, so
// an open room for friends wins over a play under way.
Presence PresenceOf(const Call& call, const Player& player) {
    if (!IsPublic(player)) return Presence::Away;
    if (player.seat.isForFriends && Rooms::IsPresent(call.site, player, player.seat.room) &&
        Rooms::IsOpen(call.master, call.site, call.world, player, call.now))
        return Presence::Waiting;
    return Rooms::IsPresent(call.site, player, player.openPlay.room) ? Presence::Playing : Presence::Away;
}

/// The three lists name the same things under different prefixes.
Json CardOf(const Player& player, const std::string& prefix) {
    return {
        {prefix + "_player_id", player.id}, {prefix + "_name", player.name}, {prefix + "_lv", player.level}};
}

Json Friends(const Call& call) {
    return ArrayOf(call.Me().friends, [&](const Acquaintance& acquaintance) {
        const Player& other = Existing(call.world.players, acquaintance.id);
        const Presence presence = PresenceOf(call, other);
        // Room and song are told only of a friend who can be joined; otherwise the fields come
        // from an empty seat.
        const Seat seat = presence == Presence::Waiting ? other.seat : Seat();
        Json entry = CardOf(other, "friend");
        entry.update({{"friend_status", presence},
                      {"matching_room_id", seat.room},
                      {"matching_music_id", seat.song},
                      {"new_flg", Bit(acquaintance.isNew)}});
        return entry;
    });
}

// Looks through all players, since a request lies with its receiver. RequestFriend takes the size
// of this list as the number of pending requests, so players without one must not leave an entry.
Json SentRequests(const Call& call) {
    return ArrayOf(call.world.players, [&](const Player& other) -> Json {
        const Acquaintance* request = RequestOf(call.Me(), other, call.now);
        if (!request) return {};
        Json entry = CardOf(other, "apply");
        entry["expires_date"] = request->since + kRequestLife;
        return entry;
    });
}

// Takes the receiver as a parameter because RequestFriend also needs the count for the other
// player, not just for the caller.
Json RequestsTo(const Call& call, const Player& player) {
    return ArrayOf(call.world.players, [&](const Player& other) -> Json {
        const Acquaintance* request = RequestOf(other, player, call.now);
        if (!request) return {};
        Json entry = CardOf(other, "unapproved");
        entry.update(
            {{"unapproved_new_flg", Bit(request->isNew)}, {"expires_date", request->since + kRequestLife}});
        return entry;
    });
}

Json GetFriendList(const Call& call) {
    return {{"friend_list", Friends(call)},
            {"friend_cnt_limit", call.master.friends.most},
            {"apply_list", SentRequests(call)},
            {"apply_cnt_limit", call.master.friends.mostRequests},
            {"unapproved_list", RequestsTo(call, call.Me())},
            {"unapproved_cnt_limit", call.master.friends.mostRequests}};
}

Json SearchPlayerData(const Call& call) {
    const Player& other = Other(call, "req_player_id");
    Require(IsPublic(other), Refusals::kNoSuchPlayer);
    return CardOf(other, "friend");
}

Json RequestFriend(const Call& call) {
    Player &me = call.Me(), &other = Other(call);
    // A pending request in either direction blocks a new one. Whoever has been asked already must
    // answer that request instead of sending one back.
    Require(
        !FindById(me.friends, other.id) && !RequestOf(me, other, call.now) && !RequestOf(other, me, call.now),
        Refusals::kAlreadyAcquainted);
    const int most = call.master.friends.mostRequests;
    // Both ends are limited: what the caller has sent and what the other has received. With a
    // limit of 10, nine pending requests leave room for one more, and ten do not.
    Require(std::ssize(SentRequests(call)) < most && std::ssize(RequestsTo(call, other)) < most,
            Refusals::kTooManyFriends);
    // A request that has run out passes the check above but may still be in the list. Without its
    // removal the sender would stand there twice.
    Remove(other.applicants, me);
    other.applicants.push_back({me.id, call.now});
    return {};
}

Json CancelFriendRequest(const Call& call) {
    Require(Remove(Other(call).applicants, call.Me()), Refusals::kNotAcquainted);
    return {};
}

Json AllowFriend(const Call& call) {
    constexpr int kPermitted = 1, kRejected = 2;
    Player &me = call.Me(), &other = Other(call);
    Require(RequestOf(other, me, call.now), Refusals::kNotAcquainted);
    Remove(me.applicants, other);
    // A rejection needs no place in the friend lists, so it returns before their limit is checked.
    if (call.params.Int("response_flg", kPermitted, kRejected) == kRejected) return {};
    // Both lists grow by one, so the longer of them decides.
    Require(std::max(std::ssize(me.friends), std::ssize(other.friends)) < call.master.friends.most,
            Refusals::kTooManyFriends);
    me.friends.push_back({other.id, call.now});
    other.friends.push_back({me.id, call.now});
    return {};
}

Json DelFriend(const Call& call) {
    Player& other = Other(call, "del_friend_player_id");
    // The second removal is tried only if the first found something. The two lists mirror each
    // other, so a friendship has to leave both.
    Require(Remove(call.Me().friends, other) && Remove(other.friends, call.Me()), Refusals::kNotAcquainted);
    return {};
}

Json UpdateUnapprovedList(const Call& call) {
    Existing(call.Me().applicants, Other(call).id, Refusals::kNotAcquainted).isNew = false;
    return {};
}

Json UpdateFriendNewFlg(const Call& call) {
    Existing(call.Me().friends, Other(call).id, Refusals::kNotAcquainted).isNew = false;
    return {};
}

}  // namespace

Commands FriendCommands() {
    return {
        {"user.GetFriendList", GetFriendList},
        {"user.SearchPlayerData", SearchPlayerData},
        {"user.RequestFriend", RequestFriend},
        {"user.CancelFriendRequest", CancelFriendRequest},
        {"user.AllowFriend", AllowFriend},
        {"user.DelFriend", DelFriend},
        {"user.UpdateUnapprovedList", UpdateUnapprovedList},
        {"user.UpdateFriendNewFlg", UpdateFriendNewFlg},
    };
}

}  // namespace Server
