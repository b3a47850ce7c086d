/*
 * Answers the questions that the mission views ask, by reading the published records afresh at
 * each call; nothing is stored here. Missions are tied to a tab by `TagType` and to an event by
 * `GroupId`.
 */
#include "scenes/home/missions/MissionRules.h"

#include <algorithm>

#include "records/player/MissionRecords.h"

namespace Zentile::MissionRules {
namespace {

// Copies the matching records in the order in which they are published; with no match the list is
// empty.
template <class Predicate>
RecordList<MissionSpecification> MissionsWhere(Predicate holds) {
    RecordList<MissionSpecification> missions;
    std::ranges::copy_if(MissionRecords::Missions(), std::back_inserter(missions),
                         [&](const auto& mission) { return holds(*mission); });
    return missions;
}

// True if one of the listed events has the mission's group as its id.
bool HasListedEvent(const MissionSpecification& mission) {
    return std::ranges::count(MissionRecords::EventInfos(), mission.GroupId,
                              &MissionEventSpecification::Identifier) > 0;
}

}  // namespace

RecordList<MissionSpecification> MissionsOf(MissionTagType tab) {
    return MissionsWhere([tab](const MissionSpecification& mission) { return mission.TagType == tab; });
}

RecordList<MissionSpecification> MissionsOf(const MissionEventSpecification& event) {
    return MissionsWhere(
        [&](const MissionSpecification& mission) { return mission.GroupId == event.Identifier; });
}

std::vector<int> Claimable(MissionTagType tab) {
    std::vector<int> ids;
    for (const Record<MissionSpecification>& mission : MissionsOf(tab)) {
        // Outside the event tab the status alone decides. In the event tab an achieved mission of
        // group 7 is left out unless event 7 is listed, so that no claim is made for a mission
        // without a row.
        if (mission->Status == MissionStatus::Achieved &&
            (tab != MissionTagType::Event || HasListedEvent(*mission)))
            ids.push_back(mission->Identifier);
    }
    return ids;
}

MissionStatus StatusOf(int mission) {
    const Record<MissionSpecification> known = FirstWithId(MissionRecords::Missions(), mission);
    return known ? known->Status : MissionStatus::NotAchieved;
}

std::vector<ItemPacket> RewardsOf(const std::vector<int>& missions) {
    std::vector<ItemPacket> rewards;
    for (const int id : missions) {
        const Record<MissionSpecification> mission = FirstWithId(MissionRecords::Missions(), id);
        // An id that is no longer listed adds nothing, so the rewards have to be gathered while
        // the missions are still in the records. Rewards of the same item are not summed: 30 and
        // 100 of one item stay two packets.
        if (!mission) continue;
        for (const auto& [item, count] : mission->Rewards) rewards.push_back({.Item = item, .Count = count});
    }
    return rewards;
}

bool IsMarked(MissionTagType tab) {
    const auto hasNews = [tab](const MissionTagSpecification& tag) {
        return tag.Identifier == tab && tag.IsChanged;
    };
    // Either reason is enough. A tab whose news has been seen therefore stays marked while an
    // achieved mission waits in it, and the mark goes when the records say neither.
    return std::ranges::any_of(MissionRecords::TagInfos(), hasNews) ||
           std::ranges::count(MissionsOf(tab), MissionStatus::Achieved, &MissionSpecification::Status) > 0;
}

bool IsAnyTabMarked() {
    return IsMarked(MissionTagType::Main) || IsMarked(MissionTagType::Daily) ||
           IsMarked(MissionTagType::Event);
}

}  // namespace Zentile::MissionRules
