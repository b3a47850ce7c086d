#include "scenes/editor/model/ChartEditor.h"

#include "play/chart/PlayablePart.h"
#include "scenes/editor/model/EditCommandSupport.h"
#include "scenes/editor/model/FumenEditOperation.h"

namespace Zentile {

using namespace EditCommandSupport;
using namespace FumenEditOperation;

ChartEditor::ChartEditor(const IFumenSequence& original)
    : _editableFumenSequence(std::make_shared<EditableFumenData>(PlayablePart(original), kCapacity)) {}

ChartEditor::Outcome ChartEditor::Tap(AppendShortNoteCommand tap) {
    EditableFumenData& chart = *_editableFumenSequence;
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
    if (CheckOverflow(chart, std::array{hold})) return Outcome::Overflow;
    if (const std::vector<INote> found = SearchDeletableNotes(chart, hold.Start, hold.Lane); !found.empty())
        Delete(found);
    _commandHistory.Add(Append(chart, std::array{hold}));
    return Outcome::Added;
}

void ChartEditor::Delete(std::span<const INote> notes) {
    _commandHistory.Add(Apply(*_editableFumenSequence, ToDeleteQuery(notes)));
}

void ChartEditor::Copy(std::vector<INote> notes, Sector origin) {
    _copied = Copied{std::move(notes), origin};
}

ChartEditor::Outcome ChartEditor::Paste(Sector cursor) {
    if (!_copied) return Outcome::Nothing;
    const Sector delta = cursor - _copied->origin;
    std::vector<INote> notes = _copied->notes;
    const Sector end = _editableFumenSequence->Duration();
    std::erase_if(notes, [&](const INote& note) { return !IsPlayable(note, end, delta); });
    if (notes.empty()) return Outcome::Nothing;
    const EditQuery query = ToAppendQuery(notes, delta);
    if (CheckOverflow(*_editableFumenSequence, query)) return Outcome::Overflow;
    _commandHistory.Add(ApplyStrictly(*_editableFumenSequence, query));
    return Outcome::Added;
}

void ChartEditor::Undo() {
    const EditOperatiionRecord* latest = _commandHistory.LatestOperation();
    if (!latest) return;
    Apply(*_editableFumenSequence, Inverse(*latest));
    _commandHistory.Revert();
}

void ChartEditor::Redo() {
    if (const EditOperatiionRecord* next = _commandHistory.NextOperation())
        _commandHistory.Forward(Apply(*_editableFumenSequence, Convert(*next)));
}

}  // namespace Zentile
