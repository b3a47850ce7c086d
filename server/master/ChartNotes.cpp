#include "server/master/ChartNotes.h"

#include "engine/base/Strings.h"

using namespace Engine;

namespace Server {

std::optional<ChartNotes> ChartNotes::Read(std::string_view text) {
    constexpr int kLanes = 16;
    ChartNotes notes;
    bool hasEnd = false;
    for (const std::string_view line : Split(Trim(text), '\n')) {
        const std::vector<std::string_view> fields = Split(line, ',');
        if (fields.size() != 3 || !ParseNumber<int>(Trim(fields[0]))) return std::nullopt;
        const std::string_view tag = Trim(fields[1]);
        const std::optional<int> number = ParseNumber<int>(Trim(fields[2]));
        if (!number || *number < 0 || (tag == "PLAY" && *number >= kLanes)) return std::nullopt;
        if (tag == "PLAY" || tag == "LONG") notes.lanes.push_back(*number % kLanes);
        notes.hasHolds |= tag == "LONG";
        hasEnd |= tag == "END";
    }
    return hasEnd ? std::optional(std::move(notes)) : std::nullopt;
}

}  // namespace Server
