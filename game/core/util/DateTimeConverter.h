#pragma once

#include <cstdint>
#include <optional>

#include "engine/time/DateTime.h"
#include "engine/time/TimeZone.h"

/// Between the server's times, which are Unix seconds, and dates as the device shows them.
namespace Zentile::DateTimeConverter {

/// For dates that the server always sends: a negative time lies before 1970. Throws `OutOfRangeError` outside
/// the years 1 to 9999.
Engine::DateTime ToLocalizedDateTime(std::int64_t time, const Engine::TimeZone& zone);

/// For deadlines: a negative time means that there is none.
std::optional<Engine::DateTime> ToPositiveLocalizedDateTime(std::int64_t time, const Engine::TimeZone& zone);

/// -1 for none.
std::int64_t Serialize(std::optional<Engine::DateTime> date);

}  // namespace Zentile::DateTimeConverter
