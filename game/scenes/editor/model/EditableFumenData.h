#pragma once

#include <optional>
#include <vector>

#include "core/util/NumberingCounter.h"
#include "engine/stream/Subject.h"
#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// The chart that the editor changes: a copy of another, to which single notes are added and from which they
/// are removed. It trusts its callers with lanes and times. A refusal changes nothing and emits nothing.
class EditableFumenData final : public IFumenSequence {
public:
    /// Copies all the notes, even more than `capacity` allows.
    EditableFumenData(const IFumenSequence& original, int capacity);

    /// The taps and then the holds, each in the order in which they came.
    std::span<const INote> Notes() const override { return _notes; }
    std::span<const ShortNote> ShortNotes() const override { return _shortNotes; }
    std::span<const LongNote> LongNotes() const override { return _longNotes; }
    std::span<const MusicalSign> MusicalSigns() const override { return _signsToEnd; }
    std::span<const MusicalSign> SectionSigns() const override { return _sectionSigns; }
    std::span<const TempoSeparator> Tempos() const override { return _tempos; }
    bool IsEditable() const override { return true; }
    int NoteCount() const { return static_cast<int>(_notes.size()); }

    Sector Duration() const override { return _duration; }
    void SetDuration(Sector duration);

    /// The most judge timings that additions may reach: a tap has one, a hold two.
    int Capacity() const { return _capacity; }
    void SetCapacity(int capacity) { _capacity = capacity; }

    /// Adds a tap, or a hold, under an identifier that no other note of this chart ever had. Gives the new
    /// note, or none when the chart is full.
    std::optional<ShortNote> Add(Sector judgeTiming, Lane lane);
    std::optional<LongNote> Add(Sector startTiming, Sector stopTiming, Lane lane, Lane chip);

    /// Removes the note with that identifier and gives it; none when there is none.
    std::optional<INote> Remove(int note);
    /// Removes the first of `Notes` that starts exactly there.
    std::optional<INote> Remove(Sector timing, Lane lane);

    /// These emit the note that was added or removed, after the change and inside the call that made it.
    Engine::Stream<ShortNote> OnAddShortNote() const { return _onAddShortNote.AsStream(); }
    Engine::Stream<LongNote> OnAddLongNote() const { return _onAddLongNote.AsStream(); }
    Engine::Stream<ShortNote> OnRemoveShortNote() const { return _onRemoveShortNote.AsStream(); }
    Engine::Stream<LongNote> OnRemoveLongNote() const { return _onRemoveLongNote.AsStream(); }
    /// These emit likewise for notes of either kind, and for any change at all.
    Engine::Stream<INote> OnAddNote() const;
    Engine::Stream<INote> OnRemoveNote() const;
    Engine::Stream<> OnChangeSequence() const;

private:
    /// Gives the identifier for a new note; none when a note with that many judge timings does not fit.
    std::optional<int> ClaimIdentifier(int judgeTimings);
    std::optional<INote> RemoveAt(std::vector<INote>::iterator place);

    std::vector<ShortNote> _shortNotes;
    std::vector<LongNote> _longNotes;
    std::vector<INote> _notes;
    std::vector<MusicalSign> _signs;
    std::vector<MusicalSign> _signsToEnd;
    std::vector<MusicalSign> _sectionSigns;
    std::vector<TempoSeparator> _tempos;
    Sector _duration;
    NumberingCounter _counter;
    int _capacity;

    Engine::Subject<ShortNote> _onAddShortNote;
    Engine::Subject<LongNote> _onAddLongNote;
    Engine::Subject<ShortNote> _onRemoveShortNote;
    Engine::Subject<LongNote> _onRemoveLongNote;
};

}  // namespace Zentile
