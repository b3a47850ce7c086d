#include "engine/sound/output/StreamClock.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

/// The seconds over which the least lead is taken: long enough to hold a punctual call, short enough to
/// follow a device whose quartz is off.
constexpr double kStretch = 0.5;
/// Seconds over which the clock gives way to a device that has fallen behind, by running slower.
constexpr double kYielding = 0.25;
/// Seconds that the clock runs beyond the sound at hand: some systems buffer more than they tell, and then
/// ask for many blocks at once.
constexpr double kPatience = 0.08;

}  // namespace

void StreamClock::OnPull(double start, double end, PullTime time) {
    // In this order, so that a reader never joins the new limit with the lead from before a stall.
    _lead = Smooth(time.askedAt + time.latency - start, start, end, time.latency);
    _limit = end + kPatience;
}

void StreamClock::OnStop(double end) {
    _least.reset();
    _limit = end;
}

double StreamClock::Smooth(double lead, double start, double end, double latency) {
    const bool ranDry = lead - _lead > latency + kPatience;
    if (!_least || ranDry) {
        _least = {lead, lead, start};
        return lead;
    }
    if (start - _least->presentSince >= kStretch) _least = {lead, _least->present, start};
    _least->present = std::min(_least->present, lead);
    const double least = std::min(_least->present, _least->former);
    return std::min(least, std::lerp(_lead.load(), least, std::min(1.0, (end - start) / kYielding)));
}

double StreamClock::HeardAt(double realSeconds) const {
    const double limit = _limit;
    const double heard = std::min(realSeconds - _lead, limit);
    double told = _told;
    while (told < heard && !_told.compare_exchange_weak(told, heard)) {
    }
    return std::max(told, heard);
}

}  // namespace Engine
