#pragma once

#include <optional>

namespace Engine {

/// Tells the times of another clock, such as the window system's, on ours. Nothing is seen before it has
/// happened, so the event that was seen soonest shows best how the two clocks stand to each other.
class ForeignClock {
public:
    /// When something happened that the other clock dates `theirs` and that is seen `now`, all in seconds.
    /// The answer is never after `now`, and is late by the shortest wait of any recent event.
    double ToOurs(double theirs, double now);

private:
    /// Our clock's reading less the other's, in seconds.
    std::optional<double> _offset;
    double _lastSeen = 0;
};

}  // namespace Engine
