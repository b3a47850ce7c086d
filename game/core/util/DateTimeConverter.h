#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/time/DateTime.h"

/// Converts between the server's times, which are Unix seconds, and dates in the zone of the application's
/// clock.
namespace Zentile::DateTimeConverter {

/// The date of a time that the server always sends: a negative time lies before 1970. Throws
/// `OutOfRangeError` outside the years 1 to 9999.
Engine::DateTime ToLocalizedDateTime(std::int64_t time);

/// The date of a deadline; none for a negative time, which means that there is no deadline.
std::optional<Engine::DateTime> ToPositiveLocalizedDateTime(std::int64_t time);

/// The date in Unix seconds; -1 for no date.
std::int64_t Serialize(std::optional<Engine::DateTime> date);

/// A date as text, read alike in every language: "2026-04-01" or "2026/4/1"; then, after a space or a "T",
/// perhaps "9:30", "09:30:15" or "09:30:15.250"; then perhaps "Z", "+09:00" or "+0900", without which it is
/// local. None for any other text.
std::optional<Engine::DateTime> Parse(std::string_view text);

}  // namespace Zentile::DateTimeConverter
