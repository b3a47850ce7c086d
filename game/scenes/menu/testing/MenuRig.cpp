/*
 * Gives the menu's tests other players to deal with. A friendship is written straight into the
 * server's world, while a friend request goes through a command in the other player's session.
 */
#include "scenes/menu/testing/MenuRig.h"

#include <nlohmann/json.hpp>

#include "server/Search.h"

namespace Zentile::Testing {

using namespace Engine;

OtherPlayer MenuRig::AddFriend(std::string name) {
    const OtherPlayer other = AddPlayer(std::move(name));
    // Each player keeps a list of friends, so the friendship is entered on both sides.
    service.Change([&, me = PlayerId()](Server::World& world) {
        Server::FindById(world.players, me)->friends.push_back({other.id});
        Server::FindById(world.players, other.id)->friends.push_back({me});
    });
    return other;
}

OtherPlayer MenuRig::AddApplicant(std::string name) {
    const OtherPlayer other = AddPlayer(std::move(name));
    SendAs(other, "user.RequestFriend");
    return other;
}

void MenuRig::SendAs(const OtherPlayer& other, std::string_view command) {
    service.Command(command, {{"req_friend_player_id", PlayerId()}, {"response_flg", 1}}, other.session);
}

}  // namespace Zentile::Testing
