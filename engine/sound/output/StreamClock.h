#pragma once

#include <atomic>
#include <optional>

namespace Engine {

/// When a sink asked for sound, and how long that sound then takes to the ear. Both in real seconds.
struct PullTime {
    double askedAt = 0;
    double latency = 0;
};

/// Tells which moment of the stream is at the ear at a given real time.
///
/// A device plays at an even pace, but asks for its blocks at uneven moments: a call can be late, never
/// early. So the true lead of real time over stream time is the least one seen lately. Between the blocks the
/// clock runs on real time.
class StreamClock {
public:
    /// For the audio thread: the stream from `start` to `end` is being mixed.
    void OnPull(double start, double end, PullTime time);
    /// While no pull runs: the sink has stopped at `end`, and the next has a pace of its own.
    void OnStop(double end);

    /// The stream time at the ear at that real time; any thread may ask. It is never less than an earlier
    /// answer, and stands still when the sink asks for no more.
    double HeardAt(double realSeconds) const;

private:
    /// The least lead of the present and of the former stretch of the stream.
    struct Leads {
        double present = 0;
        double former = 0;
        double presentSince = 0;
    };

    double Smooth(double lead, double start, double end, double latency);

    std::optional<Leads> _least;
    /// Real time less the stream time heard then.
    std::atomic<double> _lead = 0;
    std::atomic<double> _limit = 0;
    mutable std::atomic<double> _told = 0;
};

}  // namespace Engine
