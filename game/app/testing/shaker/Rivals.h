#pragma once

#include "app/testing/shaker/Pace.h"
#include "matching/testing/HubPartner.h"

namespace Zentile::Shaker {

/// The other players whom the rig's player meets in matches. Each plays along, holds everybody up, or
/// vanishes, as the dice say.
class Rivals {
public:
    Rivals(Testing::SceneRig& rig, Pace& pace, Journal& journal, Dice& dice)
        : _rig(rig), _pace(pace), _journal(journal), _dice(dice) {}

    /// Has one join the room in which the rig's player sits, and returns when they are in or were turned
    /// away. Only a friend can join a room of friends, so nobody comes there to a player without any.
    void Join();
    /// Has a friend open a room and wait there for the rig's player, if that player has any friends.
    void OpenRoom();

private:
    using Rival = std::shared_ptr<Testing::HubPartner>;

    Rival Stranger() const;
    /// One of the player's friends; null when there are none.
    Rival Friend() const;
    /// Waits until the rival is in the room or was turned away, and leaves them there to play.
    void Accompany(Rival rival, Engine::Task<> entry);

    Testing::SceneRig& _rig;
    Pace& _pace;
    Journal& _journal;
    Dice& _dice;
};

}  // namespace Zentile::Shaker
