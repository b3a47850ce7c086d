#include "core/util/DateTimeConverter.h"

using namespace Engine;

namespace Zentile::DateTimeConverter {

DateTime ToLocalizedDateTime(std::int64_t time, const TimeZone& zone) {
    return zone.ToLocal(DateTime::FromUnixSeconds(time));
}

std::optional<DateTime> ToPositiveLocalizedDateTime(std::int64_t time, const TimeZone& zone) {
    if (time < 0) return std::nullopt;
    return ToLocalizedDateTime(time, zone);
}

std::int64_t Serialize(std::optional<DateTime> date) {
    return date ? date->UnixSeconds() : -1;
}

}  // namespace Zentile::DateTimeConverter
