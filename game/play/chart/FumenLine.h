#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// The kinds of line, in the order in which those of one position are written.
enum class EventTag { End, MeasureLine, HakuLine, Tempo, ShortNote, LongNote };

/// One line of chart text: `position,tag,parameter`, with white space allowed around each field.
///
///     tag       parameter
///     END       none; the position is the chart's end
///     MEASURE   none; a bar line
///     HAKU      none; a beat line
///     TEMPO     the length of a beat in microseconds
///     PLAY      the tap's lane
///     LONG      bits 0-3 the lane; 4-5 the way to the chip (up, down, left, right);
///               6-7 the distance to it in panels; 8-23 the duration in ticks
struct FumenLine {
    Sector position;
    EventTag tag = EventTag::End;
    int parameter = 0;

    /// Reads one line; none for a line with an unknown tag. Throws as told at `FumenData`.
    static std::optional<FumenLine> Read(std::string_view text);
    /// The line as text: three columns of eight characters, ended with CR LF.
    std::string Write() const;

    static FumenLine Of(const ShortNote& tap);
    /// The line of a hold, which keeps the low 16 bits of the duration. A chip that is nearly in line with
    /// its lane is moved into line; for any other, and for one on the lane itself, throws
    /// `NotSupportedError`.
    static FumenLine Of(const LongNote& hold);
    static FumenLine Of(const TempoSeparator& tempo);
    static FumenLine Of(const MusicalSign& sign);

    /// The tap that the line describes. Throws `OutOfRangeError` for a lane that is no panel.
    ShortNote ToShortNote() const;
    /// The hold that the line describes. A chip off the grid becomes `Lane0`.
    LongNote ToLongNote() const;
    TempoSeparator ToTempo() const;
};

}  // namespace Zentile
