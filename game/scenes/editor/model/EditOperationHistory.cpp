/*
 * Undo and redo move one index, `Latest`, along a single list of records; whatever lies beyond it
 * can be redone.
 */
#include "scenes/editor/model/EditOperationHistory.h"

namespace Zentile {

void EditOperationHistory::Add(EditOperatiionRecord record) {
    if (HasRedoCommands()) {
        // Only the applied steps are kept: with five records and `Latest` at 2, three stay and the
        // new one gets index 3.
        _records.resize(Latest + 1);
        _onChangeRedoStatus.Emit(false);
    }
    _records.push_back(std::move(record));
    ++Latest;
    _onChangeUndoStatus.Emit(true);
}

bool EditOperationHistory::Revert() {
    if (!HasUndoCommands()) return false;
    --Latest;
    _onChangeUndoStatus.Emit(HasUndoCommands());
    _onChangeRedoStatus.Emit(true);
    return true;
}

void EditOperationHistory::Forward(EditOperatiionRecord record) {
    if (!HasRedoCommands()) return Add(std::move(record));
    // The notes that a redo adds get new identifiers, so the old record would name notes that are
    // gone.
    _records[++Latest] = std::move(record);
    _onChangeUndoStatus.Emit(true);
    _onChangeRedoStatus.Emit(HasRedoCommands());
}

void EditOperationHistory::Clear() {
    _records.clear();
    Latest = -1;
    _onChangeRedoStatus.Emit(false);
    _onChangeUndoStatus.Emit(false);
}

const EditOperatiionRecord* EditOperationHistory::At(int index) const {
    return index >= 0 && index < HistoryCount() ? &_records[index] : nullptr;
}

}  // namespace Zentile
