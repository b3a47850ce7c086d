#pragma once

#include "matching/MatchingSystem.h"
#include "scenes/multiplay/room/MatchingPlayerList.h"
#include "ui/motion/TimerTrigger.h"
#include "ui/popup/Popup.h"

namespace Zentile {

/// The steps of the multiplayer scene from joining the room until its matching has closed. The scene file
/// gives its fields among the flow's, and its tasks must not outlive the flow.
class RoomWait {
public:
    void Describe(Engine::Fields& fields);

    /// Keeps the member list in step with the room for as long as `flow` lives.
    void Wire(Engine::Lifetime& flow) const;
    /// Joins, counts down round after round, and puts the room away. Fails with `MatchingException`.
    Engine::Task<> Run() const;

private:
    /// Runs one countdown and gives the hub's answer to it; none when the matching has ended without such an
    /// answer.
    Engine::Task<std::optional<MatchingPlay::MatchingCondition>> RunRound(
        MatchingPlay::MatchingCondition condition) const;
    void ShowPrepared(const MatchingPlay::MatchingCondition& condition) const;

    Engine::Ref<MatchingPlayerList> _roomMemberList;
    Engine::Ref<Popup> _finishMatchingPopup;
    /// The popup's label, and what it says instead when nobody else has come.
    Engine::Ref<Engine::Text> _finishMatchingLabel;
    std::string _aloneMatchingPhrase;
    Engine::Ref<TimerTrigger> _friendMatchingTrigger;
    Engine::Ref<TimerTrigger> _randomMatchingTrigger;
};

/// The members of a room, in the order in which they came.
std::vector<MatchingPlay::NetworkPlayer> MembersByEntrance(const MatchingPlay::NetworkRoom& room);

}  // namespace Zentile
