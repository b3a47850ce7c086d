#include "server/rules/Missions.h"

#include "server/Search.h"

namespace Server::Missions {

bool IsOpen(const Master& master, const Mission& mission, Seconds now) {
    return mission.tab != MissionTab::Event ||
           FindById(master.missionEvents, mission.event)->period.Contains(now);
}

MissionProgress ProgressOf(const Player& player, const Mission& mission, Seconds now) {
    const MissionProgress progress = ValueIn(player.missions, mission.id);
    return mission.tab == MissionTab::Daily && progress.day < DayOf(now) ? MissionProgress() : progress;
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
        if (count == mission.quota) player.changedMissionTabs.insert(mission.tab);
        advanced.push_back(&mission);
    }
    return advanced;
}

}  // namespace Server::Missions
