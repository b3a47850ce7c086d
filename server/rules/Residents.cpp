/*
 * Brings a stored world into line with the residents and charts of the master data, and answers
 * for their notes and audience. `MoveIn` first clears out former charts, then adds missing
 * authors, then updates or adds each chart and restores the order of the Lab.
 */
#include "server/rules/Residents.h"

#include "server/Search.h"
#include "server/master/ChartNotes.h"

namespace Server::Residents {

namespace {

/// The notes of these charts went with the master data, so nobody could play them.
void RemoveFormerCharts(const Master& master, World& world) {
    std::erase_if(world.lab, [&](const LabChart& chart) {
        return chart.id.find(ResidentChart::kMark) != std::string::npos &&
               !FindById(master.residentCharts, chart.id);
    });
    // This follows the removal above, since a bookmark goes when its chart is no longer found in
    // the Lab.
    for (Player& player : world.players)
        std::erase_if(player.myList,
                      [&](const auto& bookmark) { return !FindById(world.lab, bookmark.first); });
}

}  // namespace

void MoveIn(const Master& master, World& world, Seconds now) {
    RemoveFormerCharts(master, world);
    // Three charts are dated two days ago, yesterday and `now`; new authors are registered on the
    // first of these days.
    Seconds day = now - (std::ssize(master.residentCharts) - 1) * kDay;
    for (const Resident& resident : master.residents) {
        if (FindById(world.players, resident.id)) continue;
        world.players.push_back(
            {.id = resident.id, .name = resident.name, .registeredAt = day, .level = resident.level});
    }
    for (const ResidentChart& chart : master.residentCharts) {
        LabChart* known = FindById(world.lab, chart.id);
        LabChart& published = known ? *known : world.lab.emplace_back();
        // Only the `Chart` part is replaced, so the votes, likes and downloads that players gave a
        // known chart survive.
        static_cast<Chart&>(published) = chart;
        published.votes[chart.author] = chart.vote;
        published.uploadedAt = day;
        day += kDay;
    }
    // Charts already known were dated anew where they stood, which can break the order.
    std::ranges::stable_sort(world.lab, {}, &LabChart::uploadedAt);
}

std::string TextOf(const Master& master, const ResidentChart& chart) {
    const std::string& official = master.chartTexts.at(OfficialChartId(chart.song, chart.source));
    return TurnByHalf(official, chart.hasHolds ? Holds::Kept : Holds::MadeTaps);
}

Audience AudienceOf(const Master& master, const Chart& chart) {
    const ResidentChart* resident = FindById(master.residentCharts, chart.id);
    return resident ? resident->audience : Audience();
}

}  // namespace Server::Residents
