/*
 * Converts between instants and calendar dates with times of day. A DateTime holds milliseconds
 * since 1970 in UTC plus an offset in seconds that only affects how it is shown. New instants pass
 * through FromUnixMilliseconds, which checks the range; it starts from a fresh value, so FromCivil
 * and AddSeconds put the offset on afterwards with WithOffset.
 */
#include "engine/time/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "engine/base/Errors.h"

namespace Engine {
namespace {

namespace chrono = std::chrono;

chrono::year_month_day DateOf(const CivilTime& civil) {
    return chrono::year(civil.year) / civil.month / civil.day;
}

bool Within(int value, int first, int last) {
    return first <= value && value <= last;
}

}  // namespace

bool CivilTime::IsValid() const {
    // The plain ranges come first, because chrono's year, month and day hold small numbers only
    // and cannot be relied on beyond them. Then ok() refuses days that the month lacks, such as 29
    // February 2023.
    return Within(year, 1, 9999) && Within(month, 1, 12) && Within(day, 1, 31) && DateOf(*this).ok() &&
           Within(hour, 0, 23) && Within(minute, 0, 59) && Within(second, 0, 59) &&
           Within(millisecond, 0, 999);
}

int CivilTime::Weekday() const {
    // Counts from 0 for Sunday to 6 for Saturday; 1 January 1970 gives 4.
    return chrono::weekday(chrono::sys_days(DateOf(*this))).c_encoding();
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
    // Clamped to a value that is still out of range but cannot overflow.
    return FromUnixMilliseconds(std::clamp(seconds, kFirst, kLast) * 1000);
}

DateTime DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
    if (milliseconds < kFirst || milliseconds > kLast)
        throw OutOfRangeError("time outside the years 1 to 9999");
    DateTime time;
    time._unixMilliseconds = milliseconds;
    return time;
}

DateTime DateTime::FromCivil(const CivilTime& civil, int offsetSeconds) {
    if (!civil.IsValid()) throw OutOfRangeError("no such date or time of day");
    // Local time is ahead of UTC by the offset, so it is subtracted: 09:00 at 32400 is midnight
    // UTC.
    const auto instant = chrono::sys_days(DateOf(civil)) + chrono::hours(civil.hour) +
                         chrono::minutes(civil.minute) + chrono::seconds(civil.second - offsetSeconds) +
                         chrono::milliseconds(civil.millisecond);
    return FromUnixMilliseconds(instant.time_since_epoch().count()).WithOffset(offsetSeconds);
}

std::int64_t DateTime::UnixSeconds() const {
    // Rounds down and not towards zero, so one millisecond before 1970 is second -1.
    return chrono::floor<chrono::seconds>(chrono::milliseconds(_unixMilliseconds)).count();
}

CivilTime DateTime::Civil() const {
    const auto shown =
        chrono::sys_seconds(chrono::seconds(_offsetSeconds)) + chrono::milliseconds(_unixMilliseconds);
    // Flooring also finds the midnight before an instant earlier than 1970, so the time of day is
    // never negative: -1 ms at offset 0 is 23:59:59.999 on 31 December 1969.
    const auto midnight = chrono::floor<chrono::days>(shown);
    const chrono::year_month_day date(midnight);
    const chrono::hh_mm_ss clock(shown - midnight);
    return {.year = static_cast<int>(date.year()),
            .month = static_cast<int>(static_cast<unsigned>(date.month())),
            .day = static_cast<int>(static_cast<unsigned>(date.day())),
            .hour = static_cast<int>(clock.hours().count()),
            .minute = static_cast<int>(clock.minutes().count()),
            .second = static_cast<int>(clock.seconds().count()),
            .millisecond = static_cast<int>(clock.subseconds().count())};
}

DateTime DateTime::WithOffset(int offsetSeconds) const {
    DateTime shifted = *this;
    shifted._offsetSeconds = offsetSeconds;
    return shifted;
}

DateTime DateTime::AddSeconds(double seconds) const {
    // Rounds to whole milliseconds, so 1.2346 adds 1235. The clamp keeps a huge step within 64
    // bits, and the range check then throws.
    const std::int64_t step = std::llround(std::clamp(seconds * 1000, -1e18, 1e18));
    return FromUnixMilliseconds(_unixMilliseconds + step).WithOffset(_offsetSeconds);
}

double DateTime::SecondsSince(DateTime earlier) const {
    // Offsets play no part, and the result is negative when `earlier` is in fact the later one.
    return static_cast<double>(_unixMilliseconds - earlier._unixMilliseconds) / 1000;
}

}  // namespace Engine
