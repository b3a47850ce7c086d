/*
 * Carries out the author's edits on a chart of its own and records them for undo and redo. Tap,
 * Hold, Delete and Paste turn their input into an operation, apply it and add the resulting record
 * to the history. Undo and Redo replay those records, so a change to the chart that bypasses the
 * history would leave them out of step. Additions are checked for overflow before anything is
 * altered.
 */
#include "scenes/editor/model/ChartEditor.h"

#include "play/chart/PlayablePart.h"
#include "scenes/editor/model/BeatScale.h"
#include "scenes/editor/model/EditCommandSupport.h"
#include "scenes/editor/model/FumenEditOperation.h"

namespace Zentile {

using namespace EditCommandSupport;
using namespace FumenEditOperation;

namespace {

/// The note, so many beats later. Faster beats cut no hold below what an author could make.
INote Moved(const INote& note, double beats, const BeatScale& scale) {
    // The shift is made in beats, not in time, so a note keeps its place within the beat where the
    // tempo differs.
    const auto later = [&](Sector time) { return scale.TimeAt(scale.BeatsAt(time) + beats); };
    const Sector start = later(note.Position);
    const std::optional<LongNote> hold = note.AsLong();
    if (!hold) return ShortNote{note.Identifier, start, note.Lane};
    // Start and end move separately, so the length follows the new beats. The floor is
    // kShortestHold, or the hold's own length if that was shorter: a hold of twice kShortestHold
    // moved to beats four times as fast would come out at half of it, and is raised to
    // kShortestHold.
    const Sector length = std::max(later(hold->End()) - start, std::min(hold->Duration, kShortestHold));
    return LongNote{note.Identifier, start, note.Lane, length, hold->Chip};
}

}  // namespace

ChartEditor::ChartEditor(const IFumenSequence& original)
    : _editableFumenSequence(std::make_shared<EditableFumenData>(PlayablePart(original), kCapacity)) {}

ChartEditor::Outcome ChartEditor::Tap(AppendShortNoteCommand tap) {
    EditableFumenData& chart = *_editableFumenSequence;
    // Deletion comes before the checks for the end and for overflow, so notes can still be removed
    // after the song's end or from a full chart.
    if (const std::vector<INote> found = SearchDeletableNotes(chart, tap.Timing, tap.Lane); !found.empty()) {
        Delete(found);
        return Outcome::Removed;
    }
    if (tap.Timing >= chart.Duration()) return Outcome::Nothing;
    if (CheckOverflow(chart, std::array{tap})) return Outcome::Overflow;
    _commandHistory.Add(Append(chart, std::array{tap}));
    return Outcome::Added;
}

ChartEditor::Outcome ChartEditor::Hold(AppendLongNoteCommand hold) {
    EditableFumenData& chart = *_editableFumenSequence;
    hold.Stop = std::min(hold.Stop, chart.Duration());
    // Checked before the old notes are deleted, so a refused hold leaves the chart and the history
    // as they were.
    if (CheckOverflow(chart, std::array{hold})) return Outcome::Overflow;
    if (const std::vector<INote> found = SearchDeletableNotes(chart, hold.Start, hold.Lane); !found.empty())
        Delete(found);
    // A replaced note and its new hold are added to the history separately, the deletion first.
    _commandHistory.Add(Append(chart, std::array{hold}));
    return Outcome::Added;
}

void ChartEditor::Delete(std::span<const INote> notes) {
    _commandHistory.Add(Apply(*_editableFumenSequence, ToDeleteQuery(notes)));
}

void ChartEditor::Copy(std::vector<INote> notes, Sector origin) {
    // Replaces what was copied before and leaves the history alone. Pasting doesn't use it up, so
    // it can be pasted repeatedly.
    _copied = Copied{std::move(notes), origin};
}

ChartEditor::Outcome ChartEditor::Paste(Sector cursor) {
    if (!_copied) return Outcome::Nothing;
    EditableFumenData& chart = *_editableFumenSequence;
    const BeatScale scale(chart);
    // Notes copied with the origin at beat 4 and pasted at beat 10 all move by 6 beats, which
    // keeps their spacing in beats.
    const double beats = scale.BeatsAt(cursor) - scale.BeatsAt(_copied->origin);
    std::vector<INote> notes;
    for (const INote& note : _copied->notes) notes.push_back(Moved(note, beats, scale));
    // Notes that are not playable within the chart's length are dropped and the rest are still
    // pasted. Overflow, in contrast, refuses the whole paste.
    std::erase_if(notes, [&](const INote& note) { return !IsPlayable(note, chart.Duration()); });
    if (notes.empty()) return Outcome::Nothing;
    const EditQuery query = ToAppendQuery(notes);
    if (CheckOverflow(chart, query)) return Outcome::Overflow;
    _commandHistory.Add(ApplyStrictly(chart, query));
    return Outcome::Added;
}

void ChartEditor::Undo() {
    const EditOperatiionRecord* latest = _commandHistory.LatestOperation();
    if (!latest) return;
    // The inverse is applied before the history steps back, because the record is reached through
    // a pointer that the history gave out.
    Apply(*_editableFumenSequence, Inverse(*latest));
    _commandHistory.Revert();
}

void ChartEditor::Redo() {
    // The history moves forward with the record of this new application, not the one it held.
    if (const EditOperatiionRecord* next = _commandHistory.NextOperation())
        _commandHistory.Forward(Apply(*_editableFumenSequence, Convert(*next)));
}

}  // namespace Zentile
