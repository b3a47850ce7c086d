#include "server/master/ChartNotes.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Strings.h"

using namespace Engine;

namespace Server {
namespace {

constexpr int kLanes = 16;
constexpr int kTicksPerSecond = 300;

struct Line {
    bool IsNote() const { return tag == "PLAY" || tag == "LONG"; }

    /// A hold's number has its length in the second and third byte.
    std::int64_t LastTick() const { return position + (tag == "LONG" ? number >> 8 & 0xffff : 0); }

    std::int64_t position;
    std::string_view tag;
    int number;
};

std::optional<Line> ReadLine(std::string_view text) {
    if (text.ends_with('\r')) text.remove_suffix(1);
    const std::vector<std::string_view> fields = Split(text, ',');
    // For the game a carriage return ends a line even without a line feed.
    if (fields.size() != 3 || text.find('\r') != text.npos) return std::nullopt;

    const std::optional<int> position = ParseNumber<int>(Trim(fields[0]));
    const std::string_view tag = Trim(fields[1]);
    const std::optional<int> number = ParseNumber<int>(Trim(fields[2]));
    if (!position || !number || *number < 0 || (tag == "PLAY" && *number >= kLanes)) return std::nullopt;
    return Line{*position, tag, *number};
}

/// Whether a hold's chip starts on a panel, and on another than the hold's own. Its number tells the way
/// there and, above that, the distance.
bool HasChip(int hold) {
    constexpr int kSide = 4;
    const int column = hold % kSide, row = hold / kSide % kSide;
    const int panelsUpDownLeftRight[] = {row, kSide - 1 - row, column, kSide - 1 - column};
    const int distance = hold >> 6 & 3;
    return distance > 0 && distance <= panelsUpDownLeftRight[hold >> 4 & 3];
}

/// Whether a line is no note, or one that can be hit in a chart that ends at that tick.
bool IsPlayable(const Line& line, std::int64_t end) {
    if (!line.IsNote()) return true;
    return line.position >= 0 && line.LastTick() <= end && (line.tag != "LONG" || HasChip(line.number));
}

Line Turned(Line line, Holds holds) {
    // Opposite lanes differ in all four bits, and opposite directions of a hold in the one above them.
    constexpr int kLaneBits = kLanes - 1, kReversal = kLanes;
    if (line.tag == "LONG" && holds == Holds::Kept)
        return {line.position, line.tag, line.number ^ kLaneBits ^ kReversal};
    return line.IsNote() ? Line{line.position, "PLAY", ~line.number & kLaneBits} : line;
}

}  // namespace

std::optional<ChartNotes> ChartNotes::Read(std::string_view text) {
    if (text.ends_with('\n')) text.remove_suffix(1);
    ChartNotes notes;
    bool hasEnd = false;
    const std::vector<std::string_view> lines = Split(text, '\n');
    for (const std::string_view each : lines) {
        const std::optional<Line> line = ReadLine(each);
        if (!line) return std::nullopt;
        if (line->IsNote()) notes.lanes.push_back(line->number % kLanes);
        if (line->IsNote() || line->tag == "END")
            notes.lengthMs = std::max(notes.lengthMs, line->LastTick() * 1000 / kTicksPerSecond);
        notes.hasHolds |= line->tag == "LONG";
        hasEnd |= line->tag == "END";
    }
    const std::size_t signs = lines.size() - notes.lanes.size();
    if (!hasEnd || notes.lanes.size() > kMostNotes || signs > kMostSigns) return std::nullopt;
    return notes;
}

std::string PlayablePart(std::string_view text) {
    std::int64_t end = 0;
    for (const std::string_view each : Split(text, '\n')) {
        const std::optional<Line> line = ReadLine(each);
        if (line && line->tag == "END") end = line->position;
    }
    std::string part;
    for (const std::string_view each : Split(text, '\n')) {
        const std::optional<Line> line = ReadLine(each);
        if (!line || IsPlayable(*line, end)) part.append(each) += '\n';
    }
    if (!part.empty()) part.pop_back();
    return part;
}

std::string TurnByHalf(std::string_view text, Holds holds) {
    std::string turned;
    for (const std::string_view each : Split(text, '\n')) {
        const std::optional<Line> line = ReadLine(each);
        if (!line) continue;
        const auto [position, tag, number] = Turned(*line, holds);
        turned += fmt::format("{:8},{:8},{:8}\n", position, tag, number);
    }
    return turned;
}

}  // namespace Server
