#pragma once

#include <cstdint>

#include "engine/time/Clock.h"

namespace Engine {

/// The times of the running `Application`. Main thread only; other threads are handed `Source()`.
class Time {
public:
    /// Seconds of game time: the sum of all frame steps, constant within a frame.
    static double Game();
    /// Seconds since the frame before, at most `kLongestStep`.
    static float Step();
    /// The number of the current frame; 0 before the first.
    static std::int64_t Frame();
    /// Seconds of real time, read anew at each call: the clock of the touch stamps.
    static double Real();
    static DateTime UtcNow();
    static TimeZone LocalZone();
    static const Clock& Source();

    /// Whether `moment` has come at `now`. Sixty steps of 1/60 s count as a second though their sum falls
    /// short.
    static constexpr bool HasPassed(double moment, double now) { return now >= moment - 1e-7; }

    /// After a stall, what moves by frame steps goes on from where it was instead of leaping.
    static constexpr double kLongestStep = 0.1;

    explicit Time(const Clock& clock) : _clock(clock), _lastFrameAt(clock.RealSeconds()) {}

    /// Takes the frame step.
    void BeginFrame();
    /// Keeps the time since the last frame, spent frozen in the background, out of the next step.
    void SkipFrozenTime() { _lastFrameAt = _clock.RealSeconds(); }

private:
    const Clock& _clock;
    double _lastFrameAt;
    double _game = 0;
    float _step = 0;
    std::int64_t _frame = 0;
};

}  // namespace Engine
