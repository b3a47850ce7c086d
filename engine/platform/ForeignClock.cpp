#include "engine/platform/ForeignClock.h"

#include <algorithm>

namespace Engine {
namespace {

/// How fast the other clock may fall behind ours, in seconds per second.
constexpr double kGreatestDrift = 1e-4;
/// An event that seems to have waited longer shows that the other clock was set back, or has wrapped round.
constexpr double kLongestWait = 1;

}  // namespace

double ForeignClock::ToOurs(double theirs, double now) {
    const double seen = now - theirs;
    const double known = _offset.value_or(seen) + kGreatestDrift * (now - _lastSeen);
    _lastSeen = now;
    _offset = seen - known > kLongestWait ? seen : std::min(seen, known);
    return std::min(now, theirs + *_offset);
}

}  // namespace Engine
