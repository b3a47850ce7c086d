/*
 * Turns charts and missions into the JSON objects that replies carry. LabEntry builds on
 * ChartEntry and adds the counts and the voted level, so a field added to the plain entry shows up
 * in both. MissionEntry joins a mission's fixed data with the current player's standing.
 */
#include "server/commands/Entries.h"

#include "server/rules/Missions.h"
#include "server/rules/Residents.h"

namespace Server {
namespace {

/// The mean of the levels that players voted for, rounded to a tenth; 0 without votes.
int MeanVote(const LabChart& chart) {
    double sum = 0;
    for (const auto& [voter, level] : chart.votes) sum += level;
    // Votes of 85 and 90 average 87.5 and give 88, as lround takes halves away from zero. The
    // divisor of at least 1 keeps an empty vote list from dividing zero by zero.
    return static_cast<int>(std::lround(sum / std::max<std::size_t>(1, chart.votes.size())));
}

}  // namespace

// The kind goes out twice, as "music_type" and as "sort"; flags go out as 0 or 1.
Json ChartEntry(const Chart& chart) {
    return {{"fumen_id", chart.id},
            {"music_id", chart.song},
            {"player_id", chart.author},
            {"user_name", chart.authorName},
            {"level", chart.level},
            {"music_type", chart.kind},
            {"fumen_name", chart.title},
            {"comment", chart.comment},
            {"upload_date", chart.uploadedAt},
            {"copy_permit_flag", Bit(chart.isQuotable)},
            {"sort", chart.kind},
            {"long_notes_flg", Bit(chart.hasHolds)},
            {"use_stamina", chart.stamina},
            {"seq_kind", chart.pattern}};
}

Json LabEntry(const Master& master, const LabChart& chart) {
    const Audience audience = Residents::AudienceOf(master, chart);
    Json entry = ChartEntry(chart);
    // Each count adds what players did to the month's figure of the audience: 12 downloads and an
    // audience of 30 show as 42. The voted level has no such share.
    entry.update({{"download_cnt", chart.downloads.size() + audience.downloads.month},
                  {"like_cnt", chart.likes.size() + audience.likes.month},
                  {"play_cnt", chart.plays.size() + audience.plays.month},
                  {"eval_level", MeanVote(chart)}});
    return entry;
}

// Needs a command with a session, because Me() dereferences the player. Progress and status are
// taken at the same `now`, so they describe one moment.
Json MissionEntry(const Call& call, const Mission& mission) {
    const Json reward = {{"reward_kind", mission.reward.item}, {"reward", mission.reward.count}};
    return {{"id", mission.id},
            {"group_id", mission.event},
            {"title", mission.title},
            {"comment", mission.comment},
            {"progress", Missions::ProgressOf(call.Me(), mission, call.now).count},
            {"quota", mission.quota},
            {"status", Missions::StatusOf(call.Me(), mission, call.now)},
            {"tag_type", mission.tab},
            {"reward_list", Json::array({reward})}};
}

}  // namespace Server
