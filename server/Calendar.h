#pragma once

#include <cstdint>

namespace Server {

/// A length of time, or an instant as Unix time.
using Seconds = std::int64_t;

inline constexpr Seconds kMinute = 60;
inline constexpr Seconds kDay = 24 * 60 * kMinute;

/// The service's days begin at midnight in UTC+9.
inline constexpr int kZoneOffset = 9 * 60 * kMinute;

constexpr int DayOf(Seconds instant) {
    return static_cast<int>((instant + kZoneOffset) / kDay);
}

/// The first second of a day.
constexpr Seconds StartOf(int day) {
    return day * kDay - kZoneOffset;
}

struct Period {
    Seconds start = 0;
    Seconds end = 0;

    bool Contains(Seconds instant) const { return start <= instant && instant < end; }
};

}  // namespace Server
