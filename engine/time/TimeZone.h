#pragma once

#include <string>

#include "engine/time/DateTime.h"

namespace Engine {

/// A zone of the time-zone database, with its daylight saving and its history.
class TimeZone {
public:
    /// The zone with that name in the database, such as "Asia/Tokyo". An unknown name behaves as UTC.
    explicit TimeZone(std::string name) : _name(std::move(name)) {}
    static TimeZone OfDevice();

    /// The same instant with the offset that the zone had then.
    DateTime ToLocal(DateTime instant) const;
    /// The instant at which the zone's clocks showed `civil`.
    DateTime FromCivil(const CivilTime& civil) const;

private:
    std::string _name;
};

}  // namespace Engine
