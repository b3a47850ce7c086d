#pragma once

#include <atomic>

#include "engine/time/Clock.h"

namespace Engine {

/// A clock that moves only when told to: for tests and off-screen runs. It starts on 2026-01-01 00:00 UTC in
/// Tokyo.
class ManualClock final : public Clock {
public:
    double RealSeconds() const override { return _seconds; }
    double SleptSeconds() const override { return _sleptSeconds; }
    DateTime UtcNow() const override {
        return DateTime::FromUnixMilliseconds(_unixMillisecondsAtZero).AddSeconds(_seconds);
    }
    TimeZone LocalZone() const override { return _zone; }

    void Advance(double seconds) { _seconds += seconds; }
    /// The machine sleeps: only the wall clock goes on.
    void Sleep(double seconds) {
        SetUtcNow(UtcNow().AddSeconds(seconds));
        _sleptSeconds += seconds;
    }
    /// Sets the wall clock, forwards or back; real time is not affected.
    void SetUtcNow(DateTime now) { _unixMillisecondsAtZero = now.AddSeconds(-_seconds).UnixMilliseconds(); }
    /// The zone may be set only while no other thread reads it.
    void SetLocalZone(TimeZone zone) { _zone = std::move(zone); }

private:
    std::atomic<double> _seconds = 0;
    std::atomic<double> _sleptSeconds = 0;
    std::atomic<std::int64_t> _unixMillisecondsAtZero = 1'767'225'600'000;
    TimeZone _zone{"Asia/Tokyo"};
};

}  // namespace Engine
