#pragma once

#include "core/model/Record.h"
#include "core/model/player/MissionSpecification.h"
#include "core/model/store/ItemPacket.h"

/// What the mission views make of the mission records as they stand.
namespace Zentile::MissionRules {

/// The missions of a tab, or of an event, in the records' order.
RecordList<MissionSpecification> MissionsOf(MissionTagType tab);
RecordList<MissionSpecification> MissionsOf(const MissionEventSpecification& event);

/// The ids of the tab's missions whose reward can be received. An event mission counts only while its event
/// is listed.
std::vector<int> Claimable(MissionTagType tab);
/// The status of the mission with that id; `NotAchieved` for one that is not listed.
MissionStatus StatusOf(int mission);
/// All that those missions give together.
std::vector<ItemPacket> RewardsOf(const std::vector<int>& missions);

/// Whether the tab holds something that the player has not seen, or an achieved mission.
bool IsMarked(MissionTagType tab);
bool IsAnyTabMarked();

}  // namespace Zentile::MissionRules
