#pragma once

#include <span>

#include "play/chart/Note.h"

namespace Zentile {

enum class SeparatorSignType {
    /// A beat line.
    Haku,
    /// A bar line.
    Measure,
};

struct MusicalSign {
    Sector Position;
    SeparatorSignType SeparatorSign = SeparatorSignType::Haku;

    bool operator==(const MusicalSign&) const = default;
};

/// The tempo from `Position` on.
struct TempoSeparator {
    Sector Position;
    float Bpm = 0;

    bool operator==(const TempoSeparator&) const = default;
};

/// A chart, for reading. No list is promised to be in time order. Those of an editable chart are valid until
/// it is changed.
class IFumenSequence {
public:
    virtual ~IFumenSequence() = default;

    /// The taps and the holds together.
    virtual std::span<const INote> Notes() const = 0;
    virtual std::span<const ShortNote> ShortNotes() const = 0;
    virtual std::span<const LongNote> LongNotes() const = 0;
    /// Where the chart ends. Notes may lie after it; signs and tempos do not.
    virtual Sector Duration() const = 0;
    virtual std::span<const MusicalSign> MusicalSigns() const = 0;
    /// The beat lines among the signs.
    virtual std::span<const MusicalSign> SectionSigns() const = 0;
    virtual std::span<const TempoSeparator> Tempos() const = 0;
    /// Whether its notes may change while it is played.
    virtual bool IsEditable() const = 0;
};

namespace FumenSequenceSupport {

/// The chart's number of judge points: one for each tap and two for each hold; 0 without a chart.
inline int GetJudgePointCount(const IFumenSequence* sequence) {
    return sequence ? static_cast<int>(sequence->ShortNotes().size() + 2 * sequence->LongNotes().size()) : 0;
}

}  // namespace FumenSequenceSupport
}  // namespace Zentile
