/*
 * Fetches the player's missions with their tabs and events, writes the tabs' state back, and
 * claims rewards by mission id. The basic part of a mission has a reader of its own, which the
 * result of a play also uses, and the full list adds the remaining fields on top of it. Tabs are
 * read and written with the same two keys, so what was fetched can be sent back.
 */
#include "net/api/Mission.h"

#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Mission {
namespace {

MissionRewardSpecification ReadReward(Parser entry) {
    return {.ItemId = entry.Int("reward_kind"), .Count = entry.Int("reward")};
}

// Starts from the fields that `ReadProgress` fills and adds the three that it leaves at their
// defaults. A key that the result of a play has too belongs there, not here.
Record<MissionSpecification> ReadMission(Parser entry) {
    MissionSpecification mission = ReadProgress(entry);
    mission.GroupId = entry.Int("group_id");
    mission.Comment = entry.Text("comment");
    mission.Rewards = entry.Elements("reward_list", ReadReward);
    return MakeRecord(std::move(mission));
}

MissionTagSpecification ReadTag(Parser entry) {
    return {.Identifier = entry.Enum<MissionTagType>("tag_type"), .IsChanged = entry.Int("changed") != 0};
}

// The inverse of `ReadTag`: the flag goes out as 1 or 0, while reading takes any number but 0 as
// changed.
JsonObject WriteTag(const MissionTagSpecification& tag) {
    return {{"tag_type", tag.Identifier}, {"changed", tag.IsChanged ? 1 : 0}};
}

Record<MissionEventSpecification> ReadEvent(Parser entry) {
    return MakeRecord<MissionEventSpecification>({
        .Identifier = entry.Int("group_id"),
        .BannerId = entry.Int("banner_id"),
        .BeginDateTime = entry.Date("start_date"),
        .EndDateTime = entry.Date("end_date"),
    });
}

}  // namespace

Reply<MissionInfo> GetMissionInfo() {
    return AskIfAny<MissionInfo>("mission.GetMissionInfo", {}, [](Parser result) {
        return MissionInfo{
            .missions = result.Objects("mission_list", ReadMission),
            .tagInfos = result.Objects("tag_list", ReadTag),
            .eventInfos = result.Objects("event_list", ReadEvent),
        };
    });
}

Reply<> ChangeTagInfo(std::span<const MissionTagSpecification> tagInfos) {
    return Send("mission.ChangeTagInfo", {{"tag_list", ArrayOf(tagInfos, WriteTag)}});
}

Reply<std::string> ReceiveMissionReward(std::span<const int> identifiers) {
    return Ask<std::string>("mission.ReceiveMissionReward", {{"id_list", IdList("mission_id", identifiers)}},
                            Text("description"));
}

// The span points at this function's own parameter, which is gone after the return. That works
// because the overload above is no coroutine and builds its id list before it returns.
Reply<std::string> ReceiveMissionReward(int identifier) {
    return ReceiveMissionReward(std::span(&identifier, 1));
}

MissionSpecification ReadProgress(Parser entry) {
    return {
        .Identifier = entry.Int("id"),
        .Title = entry.Text("title"),
        .Progress = entry.Int("progress"),
        .Quota = entry.Int("quota"),
        .Status = entry.Enum<MissionStatus>("status"),
        .TagType = entry.Enum<MissionTagType>("tag_type"),
    };
}

}  // namespace Zentile::GameRequest::Mission
