/*
 * Lists missions, tabs and events for the calling player, clears the marks on tabs, and pays out
 * the rewards of achieved missions. The handlers read the fixed game data in `call.master` and
 * keep their changes in the player behind `call.Me()`. The table at the end ties the command names
 * to them.
 */
#include "server/commands/Commands.h"
#include "server/commands/Entries.h"
#include "server/rules/Inventory.h"
#include "server/rules/Missions.h"

namespace Server {
namespace {

// The order here is the order of "tag_list". A tab missing from this array is not listed, even
// when the player's set marks it.
constexpr MissionTab kTabs[] = {MissionTab::Main, MissionTab::Daily, MissionTab::Event};

Json GetMissionInfo(const Call& call) {
    // A mission that is not open yields null instead of an entry, and so does an event outside its
    // period further down.
    const auto writeMission = [&](const Mission& mission) {
        return Missions::IsOpen(call.master, mission, call.now) ? MissionEntry(call, mission) : Json();
    };
    const auto writeTab = [&](MissionTab tab) -> Json {
        return {{"tag_type", tab}, {"changed", Bit(call.Me().changedMissionTabs.contains(tab))}};
    };
    const auto writeEvent = [&](const MissionEvent& event) -> Json {
        if (!event.period.Contains(call.now)) return {};
        return {{"group_id", event.id},
                {"banner_id", event.banner},
                {"start_date", event.period.start},
                {"end_date", event.period.end}};
    };
    return {{"mission_list", ArrayOf(call.master.missions, writeMission)},
            {"tag_list", ArrayOf(kTabs, writeTab)},
            {"event_list", ArrayOf(call.master.missionEvents, writeEvent)}};
}

/// The player can only clear a tab's mark.
Json ChangeTagInfo(const Call& call) {
    // A tab sent with any other "changed" value is ignored, so this command cannot set a mark.
    // Erasing a mark that is not there changes nothing.
    for (const Params& tab : call.params.Objects("tag_list")) {
        if (tab.Int("changed") == 0)
            call.Me().changedMissionTabs.erase(static_cast<MissionTab>(tab.Int("tag_type")));
    }
    return {};
}

/// A mission whose reward was received since the game listed it is passed over. The game shows the rewards by
/// itself, above the text.
Json ReceiveMissionReward(const Call& call) {
    bool isAnyReceived = false;
    for (const int id : call.params.Ids("id_list", "mission_id")) {
        const Mission& mission = Existing(call.master.missions, id);
        if (Missions::StatusOf(call.Me(), mission, call.now) != Missions::Status::Achieved) continue;
        // `Give` returns what did not fit, so anything but 0 refuses the command before this
        // mission is marked as received.
        Require(Inventory::Give(call.Me(), mission.reward) == 0, Refusals::kLimitReached);
        call.Me().missions[id].isReceived = true;
        isAnyReceived = true;
    }
    Require(isAnyReceived, Refusals::kNothingToReceive);
    return {{"description", "受け取りました。"}};
}

}  // namespace

Commands MissionCommands() {
    return {
        {"mission.GetMissionInfo", GetMissionInfo},
        {"mission.ChangeTagInfo", ChangeTagInfo},
        {"mission.ReceiveMissionReward", ReceiveMissionReward},
    };
}

}  // namespace Server
