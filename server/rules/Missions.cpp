/*
 * Counts deeds towards missions and sends rewards left unfetched as presents. Nothing resets a
 * daily mission when the day changes: `ProgressOf` reads progress of a former day as empty, and
 * `Count` then writes the new day's over it. That is why `SendUnfetched` has to run before
 * `Count`, or a reward earned yesterday would be overwritten unsent.
 */
#include "server/rules/Missions.h"

#include "server/Search.h"
#include "server/rules/Presents.h"

namespace Server::Missions {
namespace {

/// Whether the mission has started anew since the player last advanced it.
bool IsOfFormerDay(const Mission& mission, const MissionProgress& progress, Seconds now) {
    return mission.tab == MissionTab::Daily && progress.day < DayOf(now);
}

}  // namespace

bool IsOpen(const Master& master, const Mission& mission, Seconds now) {
    return mission.tab != MissionTab::Event ||
           FindById(master.missionEvents, mission.event)->period.Contains(now);
}

MissionProgress ProgressOf(const Player& player, const Mission& mission, Seconds now) {
    const MissionProgress progress = ValueIn(player.missions, mission.id);
    return IsOfFormerDay(mission, progress, now) ? MissionProgress() : progress;
}

Status StatusOf(const Player& player, const Mission& mission, Seconds now) {
    const MissionProgress progress = ProgressOf(player, mission, now);
    if (progress.isReceived) return Status::Received;
    return progress.count >= mission.quota ? Status::Achieved : Status::NotAchieved;
}

std::vector<const Mission*> Count(const Master& master, Player& player, Deed deed, Seconds now) {
    std::vector<const Mission*> advanced;
    for (const Mission& mission : master.missions) {
        if (mission.deed != deed || !IsOpen(master, mission, now)) continue;
        if (StatusOf(player, mission, now) != Status::NotAchieved) continue;
        const int count = ProgressOf(player, mission, now).count + 1;
        player.missions[mission.id] = {.count = count, .day = DayOf(now)};
        // With a quota of 3, the third deed marks the tab as changed. A fourth does not get this
        // far, as the mission is then no longer `NotAchieved`.
        if (count == mission.quota) player.changedMissionTabs.insert(mission.tab);
        advanced.push_back(&mission);
    }
    return advanced;
}

void SendUnfetched(const Master& master, Player& player, Seconds now) {
    for (const Mission& mission : master.missions) {
        const auto found = player.missions.find(mission.id);
        if (found == player.missions.end()) continue;
        MissionProgress& progress = found->second;
        if (progress.isReceived || progress.count < mission.quota) continue;
        // The player can still fetch this one in person.
        if (IsOpen(master, mission, now) && !IsOfFormerDay(mission, progress, now)) continue;
        Presents::Send(player, {mission.title, "受け取らなかったミッションの報酬です。", mission.reward},
                       now);
        // The stored record remains, so without this mark the next call would send the reward
        // again.
        progress.isReceived = true;
        player.changedMissionTabs.erase(mission.tab);
    }
}

}  // namespace Server::Missions
