#pragma once

#include <span>
#include <string>
#include <vector>

#include "core/model/player/MissionSpecification.h"
#include "core/util/Parser.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::Mission {

struct MissionInfo {
    RecordList<MissionSpecification> missions;
    std::vector<MissionTagSpecification> tagInfos;
    RecordList<MissionEventSpecification> eventInfos;
};

/// The missions with their tabs and events. An absent list means that there are none of its kind.
Reply<MissionInfo> GetMissionInfo();

/// Tells the server which tabs still have news for the player.
Reply<> ChangeTagInfo(std::span<const MissionTagSpecification> tagInfos);

/// Claims the rewards of missions, and gives the text that tells the player what was received.
Reply<std::string> ReceiveMissionReward(std::span<const int> identifiers);
Reply<std::string> ReceiveMissionReward(int identifier);

/// Reads a mission without its group, comment and rewards, which is how the result of a play names it.
MissionSpecification ReadProgress(Parser entry);

}  // namespace Zentile::GameRequest::Mission
