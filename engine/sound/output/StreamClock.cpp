#include "engine/sound/output/StreamClock.h"

#include <algorithm>

namespace Engine {
namespace {

/// Seconds. Long enough to hold a punctual call, short enough to follow a device whose quartz is off.
constexpr double kStretch = 1.0;
/// The clock runs this much slower while it gives way to a device that has fallen behind.
constexpr double kSlowing = 0.01;
/// Seconds that the clock runs beyond the sound at hand, because a device's latency is only an estimate.
constexpr double kPatience = 0.02;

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
    return std::min({_least->present, _least->former, _lead + kSlowing * (end - start)});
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
