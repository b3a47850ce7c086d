#pragma once

#include "server/commands/Call.h"

/// The objects that several modules put into their replies.
namespace Server {

/// A chart as the Lab and an unfinished play tell of it.
Json ChartEntry(const Chart& chart);
/// A chart's entry together with what players did with the chart.
Json LabEntry(const Master& master, const LabChart& chart);
/// A mission as it stands for the caller.
Json MissionEntry(const Call& call, const Mission& mission);

}  // namespace Server
