#pragma once

#include <compare>
#include <cstdint>

namespace Engine {

/// A date and a time of day as a wall clock shows them.
struct CivilTime {
    int year = 1;
    int month = 1;  ///< 1 to 12
    int day = 1;    ///< 1 to 31
    int hour = 0;
    int minute = 0;
    int second = 0;
    int millisecond = 0;

    /// False for a day that its month lacks, an hour 24, a year outside 1 to 9999 and the like.
    bool IsValid() const;
    /// 0 for Sunday to 6 for Saturday.
    int Weekday() const;

    auto operator<=>(const CivilTime&) const = default;
};

/// An instant in the years 1 to 9999, with the offset from UTC in which it is shown. Comparisons look at the
/// instant alone. The default is the first instant of the year 1. Leaving the range throws `OutOfRangeError`.
class DateTime {
public:
    constexpr DateTime() = default;

    static DateTime FromUnixSeconds(std::int64_t seconds);
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds);
    static DateTime FromCivil(const CivilTime& civil, int offsetSeconds);

    /// The instant as Unix time, rounded towards the past.
    std::int64_t UnixSeconds() const;
    std::int64_t UnixMilliseconds() const { return _unixMilliseconds; }
    int OffsetSeconds() const { return _offsetSeconds; }
    CivilTime Civil() const;

    /// The same instant shown in another offset.
    DateTime WithOffset(int offsetSeconds) const;
    DateTime AddSeconds(double seconds) const;
    double SecondsSince(DateTime earlier) const;

    bool operator==(const DateTime& other) const { return _unixMilliseconds == other._unixMilliseconds; }
    auto operator<=>(const DateTime& other) const { return _unixMilliseconds <=> other._unixMilliseconds; }

private:
    static constexpr std::int64_t kFirst = -62'135'596'800'000;
    static constexpr std::int64_t kLast = 253'402'300'799'999;

    std::int64_t _unixMilliseconds = kFirst;
    int _offsetSeconds = 0;
};

}  // namespace Engine
