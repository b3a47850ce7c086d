#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Result.h"
#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// A chart (fumen) that never changes. Share it as a `std::shared_ptr<const FumenData>`.
class FumenData final : public IFumenSequence {
public:
    /// The most notes that a chart text may hold: several times those of the densest playable chart. Texts
    /// come from strangers, and this bounds the work that one can cause.
    static constexpr std::size_t kMaxNotes = 10'000;

    /// Reads chart text (see `FumenLine`). The lists keep the order of the lines, and the notes are numbered
    /// from 0 in that order. The error names the line: a `FormatError`, an `OverflowError` for a number
    /// beyond 32 bits, or an `OutOfRangeError` for a missing field, a lane that is no panel, or too many
    /// notes.
    explicit FumenData(std::string_view serialized);
    /// Reads chart text as the constructor does, but gives the error as a failure.
    static Engine::Result<FumenData> Parse(std::string_view serialized);

    /// Makes a chart of its parts. It sorts everything by position, taps before holds, and numbers the notes
    /// anew from 0.
    FumenData(std::span<const ShortNote> shortNotes, std::span<const LongNote> longNotes, Sector duration,
              std::span<const TempoSeparator> tempos, std::span<const MusicalSign> signs);
    /// Makes a chart of another, sorted and numbered anew. Given a `FumenData` as such, the language makes an
    /// exact copy instead.
    explicit FumenData(const IFumenSequence& fumen);

    std::span<const INote> Notes() const override { return _notes; }
    std::span<const ShortNote> ShortNotes() const override { return _shortNotes; }
    std::span<const LongNote> LongNotes() const override { return _longNotes; }
    Sector Duration() const override { return _end; }
    std::span<const MusicalSign> MusicalSigns() const override { return _signs; }
    std::span<const MusicalSign> SectionSigns() const override { return _sectionSigns; }
    std::span<const TempoSeparator> Tempos() const override { return _tempos; }
    bool IsEditable() const override { return false; }

    int JudgePointsCount() const { return FumenSequenceSupport::GetJudgePointCount(this); }

private:
    void ReadLine(std::string_view text);
    void Append(INote note);
    void CutAtEnd();

    std::vector<ShortNote> _shortNotes;
    std::vector<LongNote> _longNotes;
    std::vector<TempoSeparator> _tempos;
    std::vector<INote> _notes;
    std::vector<MusicalSign> _signs;
    std::vector<MusicalSign> _sectionSigns;
    Sector _end;
};

namespace FumenDataExtend {

/// Whether there is a chart and it has a note.
inline bool IsValid(const FumenData* sequence) {
    return sequence && !sequence->Notes().empty();
}

}  // namespace FumenDataExtend
}  // namespace Zentile
