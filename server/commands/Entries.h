#pragma once

#include "server/commands/Call.h"

/// The objects that several modules put into their replies.
namespace Server {

/// As the Lab and an unfinished play tell of it.
Json ChartEntry(const Chart& chart);
/// The same with what players did with it.
Json LabEntry(const Master& master, const LabChart& chart);
/// As it stands for the caller.
Json MissionEntry(const Call& call, const Mission& mission);

}  // namespace Server
