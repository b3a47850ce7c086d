/*
 * Converts between instants and a zone's wall clock by asking ICU for the offset. The zone is
 * looked up anew at each conversion, since only its name is kept.
 */
#include "engine/time/TimeZone.h"

#include <unicode/timezone.h>

#include <memory>

namespace Engine {
namespace {

enum class Reading { Instant, WallClock };

int OffsetSecondsAt(const std::string& zoneName, DateTime time, Reading reading) {
    const std::unique_ptr<icu::TimeZone> zone(
        icu::TimeZone::createTimeZone(icu::UnicodeString::fromUTF8(zoneName)));
    std::int32_t standard = 0;
    std::int32_t daylight = 0;
    UErrorCode status = U_ZERO_ERROR;
    zone->getOffset(static_cast<UDate>(time.UnixMilliseconds()), reading == Reading::WallClock, standard,
                    daylight, status);
    // ICU gives both parts in milliseconds: Berlin in summer has 3,600,000 + 3,600,000, hence
    // 7200.
    return (standard + daylight) / 1000;
}

}  // namespace

TimeZone TimeZone::OfDevice() {
    const std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::createDefault());
    icu::UnicodeString id;
    std::string name;
    return TimeZone(zone->getID(id).toUTF8String(name));
}

DateTime TimeZone::ToLocal(DateTime instant) const {
    return instant.WithOffset(OffsetSecondsAt(_name, instant, Reading::Instant));
}

// The offset is needed before the instant is known, so the civil time is first read as if it were
// UTC, and ICU is told to take it for wall-clock time.
DateTime TimeZone::FromCivil(const CivilTime& civil) const {
    return DateTime::FromCivil(civil,
                               OffsetSecondsAt(_name, DateTime::FromCivil(civil, 0), Reading::WallClock));
}

}  // namespace Engine
