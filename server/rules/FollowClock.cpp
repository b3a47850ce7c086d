/*
 * Lowers noted moments that lie ahead of `now`, in the players and in the charts of the Lab.
 * Earlier moments keep their value, so calling it again with the same time changes nothing.
 */
#include "server/rules/FollowClock.h"

#include <algorithm>

namespace Server {
namespace {

template <class Moment>
void Limit(Moment& noted, Moment latest) {
    noted = std::min(noted, latest);
}

void Follow(Player& player, Seconds now) {
    Limit(player.stamina.updatedAt, now);
    Limit(player.seat.roomOpenedAt, now);
    // Days are held against the day of `now`: one noted for tomorrow becomes today.
    Limit(player.lastLoginDay, DayOf(now));
    Limit(player.advertBonuses.day, DayOf(now));
    for (auto& [mission, progress] : player.missions) Limit(progress.day, DayOf(now));
    // A present not yet received has 0 here, which the limit leaves alone.
    for (Present& present : player.presents) Limit(present.receivedAt, now);
    for (Acquaintance& applicant : player.applicants) Limit(applicant.since, now);
}

void Follow(LabChart& chart, Seconds now) {
    for (auto& [player, when] : chart.downloads) Limit(when, now);
    for (auto& [player, when] : chart.likes) Limit(when, now);
    for (Seconds& when : chart.plays) Limit(when, now);
}

}  // namespace

void FollowClock(World& world, Seconds now) {
    for (Player& player : world.players) Follow(player, now);
    for (LabChart& chart : world.lab) Follow(chart, now);
}

}  // namespace Server
