#pragma once

#include "server/master/Master.h"
#include "server/state/World.h"

/// The authors whom the service brings along. They and their charts live in the `World` like any others;
/// only the charts' notes and their imagined public stay master data.
namespace Server::Residents {

/// Adds the authors and charts that the world lacks, removes the charts that the master data no longer have,
/// and describes all others anew, as a change of the master data must reach a stored world. The charts are
/// dated one a day, the newest `now`, so that the Lab always has new ones. The Lab stays in the order of its
/// dates, which its lists rely on.
void MoveIn(const Master& master, World& world, Seconds now);

std::string TextOf(const Master& master, const ResidentChart& chart);

/// The imagined public of a resident's chart. That of a real player's chart is empty.
Audience AudienceOf(const Master& master, const Chart& chart);

}  // namespace Server::Residents
