#pragma once

#include <array>
#include <optional>

#include "core/chart/Lane.h"
#include "core/chart/Sector.h"

namespace Zentile {

/// A tap.
struct ShortNote {
    int Identifier = 0;
    Sector Position;
    Zentile::Lane Lane = Zentile::Lane::Lane0;

    bool operator==(const ShortNote&) const = default;
};

/// A hold: its panel is pressed at `Position` and kept down for `Duration`.
struct LongNote {
    int Identifier = 0;
    Sector Position;
    Zentile::Lane Lane = Zentile::Lane::Lane0;
    Sector Duration;
    /// The panel from which the hold's chip travels to `Lane`.
    Zentile::Lane Chip = Zentile::Lane::Lane0;

    Sector End() const { return Position + Duration; }

    bool operator==(const LongNote&) const = default;
};

/// The moments at which one note is judged: one for a tap, start and end for a hold.
class JudgeTimingList {
public:
    explicit JudgeTimingList(Sector tap) : _timings{tap, tap}, _size(1) {}
    JudgeTimingList(Sector start, Sector end) : _timings{start, end}, _size(2) {}

    int size() const { return _size; }
    Sector operator[](int index) const { return _timings.at(index); }
    const Sector* begin() const { return _timings.data(); }
    const Sector* end() const { return begin() + _size; }

private:
    std::array<Sector, 2> _timings;
    int _size;
};

/// A note of either kind. It is a value, so it may outlive its place in a chart that is being edited.
class INote {
public:
    INote() = default;
    INote(const ShortNote& tap) : Identifier(tap.Identifier), Position(tap.Position), Lane(tap.Lane) {}
    INote(const LongNote& hold)
        : Identifier(hold.Identifier),
          Position(hold.Position),
          Lane(hold.Lane),
          _tail(Tail{hold.Duration, hold.Chip}) {}

    bool IsLong() const { return _tail.has_value(); }
    /// The note as a tap; none for a hold.
    std::optional<ShortNote> AsShort() const {
        if (_tail) return std::nullopt;
        return ShortNote{Identifier, Position, Lane};
    }
    /// The note as a hold; none for a tap.
    std::optional<LongNote> AsLong() const {
        if (!_tail) return std::nullopt;
        return LongNote{Identifier, Position, Lane, _tail->duration, _tail->chip};
    }

    /// The last of the note's judge timings: a tap's position, or a hold's end.
    Sector End() const { return _tail ? Position + _tail->duration : Position; }
    JudgeTimingList JudgeTimings() const {
        return _tail ? JudgeTimingList(Position, End()) : JudgeTimingList(Position);
    }

    bool operator==(const INote&) const = default;

    /// The note's id, which is unique within its chart.
    int Identifier = 0;
    Sector Position;
    Zentile::Lane Lane = Zentile::Lane::Lane0;

private:
    struct Tail {
        Sector duration;
        Zentile::Lane chip;

        bool operator==(const Tail&) const = default;
    };

    std::optional<Tail> _tail;
};

}  // namespace Zentile
