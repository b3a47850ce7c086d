#pragma once

#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The scene rig, with what the tests of the menu's pages share.
class MenuRig : public SceneRig {
public:
    using SceneRig::SceneRig;

    void OpenPage(MenuType page) { Open(Request::MenuCommand{page}); }

    /// Adds a player who is a friend already, and still marked as new.
    OtherPlayer AddFriend(std::string name);
    /// Adds a player whose friend request waits for the answer of the device's player.
    OtherPlayer AddApplicant(std::string name);
    /// Sends a friend command as the other player, about the device's player.
    void SendAs(const OtherPlayer& other, std::string_view command);

    std::size_t TimesSent(std::string_view command) const { return service.script.Sent(command).size(); }
};

}  // namespace Zentile::Testing
