/*
 * Translates between one line of chart text and the objects of a chart. `Read` splits a line into
 * position, tag and parameter, and the `To` methods interpret the parameter; the `Of` methods and
 * `Write` go the other way. The parameter's meaning depends on the tag: a lane for a tap, the
 * microseconds per beat for a tempo, and four packed bit fields for a hold.
 */
#include "play/chart/FumenLine.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <climits>
#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

using namespace Engine;

namespace Zentile {
namespace {

/// The tags as chart text spells them, in the order of `EventTag`.
constexpr std::array<std::string_view, 6> kTagTexts = {"END", "MEASURE", "HAKU", "TEMPO", "PLAY", "LONG"};

/// The ways from a hold's lane to its chip, in the order of their numbers.
constexpr std::array<PanelCoordinate, 4> kChipDirections = {{{0, -1}, {0, 1}, {-1, 0}, {1, 0}}};

constexpr float kMicrosecondsPerMinute = 60'000'000;

// A few bits of a hold's packed parameter. `Put` drops what exceeds the mask, so one field cannot
// spill into the next. Lane 5, direction 3, distance 2 and duration 120 make 5 + 48 + 128 + 30720
// = 30901.
struct BitField {
    int shift;
    int mask;

    int Get(int packed) const { return (packed >> shift) & mask; }
    int Put(int value) const { return (value & mask) << shift; }
};

constexpr BitField kLaneBits{0, 0xf};
constexpr BitField kDirectionBits{4, 0x3};
constexpr BitField kDistanceBits{6, 0x3};
constexpr BitField kDurationBits{8, 0xffff};

/// The comma-separated fields of a line, one after the other.
class FieldReader {
public:
    explicit FieldReader(std::string_view line) : _rest(line) {}

    std::string_view Text(std::string_view name) {
        if (!_rest) throw OutOfRangeError(fmt::format("the {} is missing", name));
        const std::size_t comma = _rest->find(',');
        const std::string_view field = _rest->substr(0, comma);
        // Nothing left differs from an empty rest: after "300," there is one more field, which is
        // empty, and only the one after that is missing.
        _rest = comma == std::string_view::npos ? std::nullopt : std::optional(_rest->substr(comma + 1));
        return Trim(field);
    }

    int Integer(std::string_view name) {
        std::string_view text = Text(name);
        // `from_chars` accepts a minus but no plus, so a plus is taken off first. In "+-5" it
        // stays, so that the text is rejected and not read as -5.
        if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
        int number = 0;
        const auto [stop, error] = std::from_chars(text.begin(), text.end(), number);
        // The whole field must be a number, so "12x" is refused. Text after the digits is reported
        // as a format error even if the number is also too large.
        if (error == std::errc::invalid_argument || stop != text.end()) {
            throw FormatError(fmt::format("the {} is no integer", name));
        }
        if (error != std::errc{}) throw OverflowError(fmt::format("the {} does not fit 32 bits", name));
        return number;
    }

private:
    // A view into the line, so the text must outlive the reader. Empty once the last field has
    // been taken.
    std::optional<std::string_view> _rest;
};

bool HasParameter(EventTag tag) {
    return tag == EventTag::Tempo || tag == EventTag::ShortNote || tag == EventTag::LongNote;
}

}  // namespace

std::optional<FumenLine> FumenLine::Read(std::string_view text) {
    FieldReader fields(text);
    const Sector position(fields.Integer("position"));
    const auto known = std::ranges::find(kTagTexts, fields.Text("tag"));
    // The position has been read by now, so a line with an unknown tag must still start with an
    // integer.
    if (known == kTagTexts.end()) return std::nullopt;
    const auto tag = static_cast<EventTag>(known - kTagTexts.begin());
    // For other tags the third field is not looked at, so it may be missing or hold anything.
    return FumenLine{position, tag, HasParameter(tag) ? fields.Integer("parameter") : 0};
}

// Pads the fields to eight characters, which `Read` trims off again. The widths are minimums, so a
// longer number is written in full.
std::string FumenLine::Write() const {
    return fmt::format("{:>8},{:<8},{:>8}\r\n", position.Value(), kTagTexts.at(static_cast<int>(tag)),
                       parameter);
}

FumenLine FumenLine::Of(const ShortNote& tap) {
    return {tap.Position, EventTag::ShortNote, static_cast<int>(tap.Lane)};
}

FumenLine FumenLine::Of(const LongNote& hold) {
    const PanelCoordinate lane = LaneEnumExtend::Position(hold.Lane);
    const PanelCoordinate chip = LaneEnumExtend::Position(hold.Chip);
    const int dx = chip.x - lane.x;
    const int dy = chip.y - lane.y;
    const int distance = static_cast<int>(std::sqrt(static_cast<float>(dx * dx + dy * dy)));
    // For a chip in line with the lane this gives a step of one panel: 3 columns to the right is
    // distance 3 and step {1, 0}. The check keeps a chip on the lane itself from dividing by zero.
    const PanelCoordinate step =
        distance == 0 ? PanelCoordinate{} : PanelCoordinate{dx / distance, dy / distance};
    const auto direction = std::ranges::find(kChipDirections, step);
    if (direction == kChipDirections.end()) {
        throw NotSupportedError(
            fmt::format("the chip of hold {} is not in line with its lane", hold.Identifier));
    }
    return {hold.Position, EventTag::LongNote,
            kLaneBits.Put(static_cast<int>(hold.Lane)) |
                kDirectionBits.Put(static_cast<int>(direction - kChipDirections.begin())) |
                kDistanceBits.Put(distance) | kDurationBits.Put(hold.Duration.Value())};
}

FumenLine FumenLine::Of(const TempoSeparator& tempo) {
    const float beat = kMicrosecondsPerMinute / tempo.Bpm;
    // Converting a float that does not fit an int is undefined, so NaN becomes 0 and the rest is
    // clamped first: a tempo of 0 gives infinity and is written as `INT_MAX`. The clamp works in
    // double, as a float cannot hold `INT_MAX` exactly. 120 beats per minute give 500000.
    const double written = std::isnan(beat) ? 0 : std::clamp<double>(beat, INT_MIN, INT_MAX);
    return {tempo.Position, EventTag::Tempo, static_cast<int>(written)};
}

FumenLine FumenLine::Of(const MusicalSign& sign) {
    const bool isBeat = sign.SeparatorSign == SeparatorSignType::Haku;
    return {sign.Position, isBeat ? EventTag::HakuLine : EventTag::MeasureLine};
}

ShortNote FumenLine::ToShortNote() const {
    const auto lane = static_cast<Lane>(parameter);
    if (!LaneEnumExtend::IsPanel(lane)) throw OutOfRangeError(fmt::format("lane {} is no panel", parameter));
    return {.Position = position, .Lane = lane};
}

LongNote FumenLine::ToLongNote() const {
    // Four bits give 0 to 15, so unlike a tap's parameter this one needs no check before the
    // lookup.
    const Lane lane = kAllLanes[kLaneBits.Get(parameter)];
    const auto [x, y] = LaneEnumExtend::Position(lane);
    const PanelCoordinate step = kChipDirections[kDirectionBits.Get(parameter)];
    const int distance = kDistanceBits.Get(parameter);
    return {.Position = position,
            .Lane = lane,
            .Duration = Sector(kDurationBits.Get(parameter)),
            .Chip = LaneEnumExtend::PanelLane({x + step.x * distance, y + step.y * distance})};
}

TempoSeparator FumenLine::ToTempo() const {
    // A parameter of 0 gives an infinite tempo, which `Of` writes as 0 again.
    return {position, kMicrosecondsPerMinute / static_cast<float>(parameter)};
}

}  // namespace Zentile
