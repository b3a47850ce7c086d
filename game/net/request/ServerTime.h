#pragma once

#include <cstdint>

#include "engine/time/DateTime.h"

/// The server's clock: set by each reply, and advanced in whole seconds by the device's between them. It
/// never goes back; after a step back of either it stands still until it has caught up. Before the first
/// reply it counts from 0.
namespace Net::ServerTime {

/// The server's time, in Unix seconds.
std::int64_t Get();
/// The server's time as the last reply had it, in Unix seconds; 0 before the first.
std::int64_t OfLastReply();
/// The server's time as its own wall clock shows it, at UTC+9, whatever the device's zone.
Engine::DateTime GetDateTime();

/// The server's day at that time, in Unix seconds. It begins at midnight, UTC+9, whatever the device's zone.
std::int64_t DayAt(std::int64_t unixSeconds);

/// Sets the clock from a reply. Throws `OutOfRangeError`, and changes nothing, for a time that is no date:
/// the clock would never come back from it.
void Update(std::int64_t unixSeconds);

}  // namespace Net::ServerTime
