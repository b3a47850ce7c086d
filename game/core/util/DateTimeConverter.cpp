/*
 * Turns Unix seconds into dates in the local zone and back, and reads dates written as text. One
 * regular expression decides which texts are accepted; its groups become a civil time, which is
 * taken in the written zone or else in the local one. Nothing is kept between calls but the
 * compiled pattern.
 */
#include "core/util/DateTimeConverter.h"

#include <regex>

#include "engine/base/Strings.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace Zentile::DateTimeConverter {
namespace {

int Number(const std::string& digits) {
    return ParseNumber<int>(digits).value_or(0);
}

}  // namespace

DateTime ToLocalizedDateTime(std::int64_t time) {
    return Time::LocalZone().ToLocal(DateTime::FromUnixSeconds(time));
}

std::optional<DateTime> ToPositiveLocalizedDateTime(std::int64_t time) {
    if (time < 0) return std::nullopt;
    return ToLocalizedDateTime(time);
}

// A date one second before 1970 gives -1 too, and `ToPositiveLocalizedDateTime` reads that back as
// no date.
std::int64_t Serialize(std::optional<DateTime> date) {
    return date ? date->UnixSeconds() : -1;
}

std::optional<DateTime> Parse(std::string_view text) try {
    enum Group { Year = 1, Month, Day, Hour, Minute, Second, Decimals, Zone, Sign, ZoneHours, ZoneMinutes };
    static const std::regex kForm(R"((\d{4})[-/](\d\d?)[-/](\d\d?))"
                                  R"((?:[ T](\d\d?):(\d\d)(?::(\d\d)(?:\.(\d{1,9}))?)?)?)"
                                  R"( ?(Z|([-+])(0\d|1[0-4]):?([0-5]\d))?)");
    text = Trim(text);
    std::cmatch found;
    if (!std::regex_match(text.data(), text.data() + text.size(), found, kForm)) return std::nullopt;

    // Groups left out of the text are empty and count as 0. The decimals are padded, then cut to
    // milliseconds: "5" becomes "5000" and then 500.
    const CivilTime civil{Number(found[Year]),
                          Number(found[Month]),
                          Number(found[Day]),
                          Number(found[Hour]),
                          Number(found[Minute]),
                          Number(found[Second]),
                          Number((found[Decimals].str() + "000").substr(0, 3))};
    // The pattern limits only the digits, so a month of 13 gets this far.
    if (!civil.IsValid()) return std::nullopt;
    if (!found[Zone].matched) return Time::LocalZone().FromCivil(civil);
    // "-09:30" gives 34200 seconds, negated below; "Z" leaves both groups empty and gives 0.
    const int offset = Number(found[ZoneHours]) * 3600 + Number(found[ZoneMinutes]) * 60;
    return DateTime::FromCivil(civil, found[Sign] == "-" ? -offset : offset);
} catch (const OutOfRangeError&) {
    // In UTC the date lies outside the years 1 to 9999, as "0001-01-01" does for a player in Japan.
    return std::nullopt;
}

}  // namespace Zentile::DateTimeConverter
