#pragma once

#include "engine/stream/Subject.h"
#include "scenes/editor/model/EditOperatiionRecord.h"

namespace Zentile {

/// The steps of an editing visit, without limit: those that are applied, then those that were undone and can
/// be redone. It only keeps the records; its caller changes the chart.
class EditOperationHistory {
public:
    const std::vector<EditOperatiionRecord>& Records() const { return _records; }
    /// The number of records, the undone ones included.
    int HistoryCount() const { return static_cast<int>(_records.size()); }
    bool HasUndoCommands() const { return Latest >= 0; }
    bool HasRedoCommands() const { return Latest < HistoryCount() - 1; }

    /// The record that undo takes back, the one that redo repeats, and the one before the latest. Each is
    /// null when there is none, and good until the history changes.
    const EditOperatiionRecord* LatestOperation() const { return At(Latest); }
    const EditOperatiionRecord* NextOperation() const { return At(Latest + 1); }
    const EditOperatiionRecord* PreviousOperation() const { return At(Latest - 1); }

    /// Appends a new step in place of all undone ones.
    void Add(EditOperatiionRecord record);
    /// Steps back over the latest record, which stays stored. False when there is none.
    bool Revert();
    /// Steps forward over the next record and puts `record` in its place. Without a next one it acts as
    /// `Add`.
    void Forward(EditOperatiionRecord record);
    void Clear();

    /// These emit whether an undo, or a redo, is possible after a change of the history.
    Engine::Stream<bool> OnChangeUndoStatus() const { return _onChangeUndoStatus.AsStream(); }
    Engine::Stream<bool> OnChangeRedoStatus() const { return _onChangeRedoStatus.AsStream(); }

    /// The index of the last applied record; -1 when there is none.
    int Latest = -1;

private:
    const EditOperatiionRecord* At(int index) const;

    std::vector<EditOperatiionRecord> _records;
    Engine::Subject<bool> _onChangeRedoStatus;
    Engine::Subject<bool> _onChangeUndoStatus;
};

}  // namespace Zentile
