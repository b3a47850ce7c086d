/*
 * Answers the festival requests from the master data and the caller's own record. Two of the
 * commands only read: one lists the festivals with their state at the time of the call, the other
 * their songs and whether the caller has entered. The third enters the caller by putting the
 * festival's id into the player's set, which is where the second looks for it.
 */
#include "server/commands/Commands.h"

namespace Server {
namespace {

enum class Status { Before = 0, Holding = 1, After = 2 };

// Once the period is known not to contain the time, comparing with its start is enough to tell
// early from late.
Status StatusOf(const Festival& festival, Seconds now) {
    return festival.period.Contains(now) ? Status::Holding
           : now < festival.period.start ? Status::Before
                                         : Status::After;
}

/// The game names the day of "end_date" as the last, so that is the last second and not the one after it.
Json GetFestivalList(const Call& call) {
    constexpr int kOfChartMaking = 1;
    return {{"festival_list", ArrayOf(call.master.festivals, [&](const Festival& festival) -> Json {
                 return {{"festival_id", festival.id},
                         {"festival_kind", kOfChartMaking},
                         {"title", festival.title},
                         {"comments", festival.comment},
                         {"banner_path", festival.banner},
                         {"festival_status", StatusOf(festival, call.now)},
                         {"start_date", festival.period.start},
                         {"end_date", festival.period.end - 1}};
             })}};
}

Json FumenCreateGetDetails(const Call& call) {
    return {{"fumne_festival_data", ArrayOf(call.master.festivals, [&](const Festival& festival) -> Json {
                 return {{"festival_id", festival.id},
                         {"music_list",
                          ArrayOf(festival.songs, [](int song) { return Json{{"music_id", song}}; })},
                         {"entry", Bit(call.Me().festivals.contains(festival.id))}};
             })}};
}

Json FumenCreateEntry(const Call& call) {
    const Festival& festival = Existing(call.master.festivals, call.params.Int("festival_id"));
    // The lists also name festivals that are over or yet to come, so the period has to be checked
    // here.
    Require(festival.period.Contains(call.now), Refusals::kNotOffered);
    // An id that is already in the set stays as it is, so entering twice succeeds and changes
    // nothing.
    call.Me().festivals.insert(festival.id);
    return {};
}

}  // namespace

Commands FestivalCommands() {
    return {
        {"festival.GetFestivalList", GetFestivalList},
        {"festival.FumenCreateGetDetails", FumenCreateGetDetails},
        {"festival.FumenCreateEntry", FumenCreateEntry},
    };
}

}  // namespace Server
