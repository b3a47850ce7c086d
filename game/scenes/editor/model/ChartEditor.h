#pragma once

#include "scenes/editor/model/EditOperationHistory.h"
#include "scenes/editor/model/EditQuery.h"
#include "scenes/editor/model/EditableFumenData.h"

namespace Zentile {

/// What the player's edits mean, apart from any view: it holds the chart, its history and what was copied.
/// Each edit is one step of undo, unless it says otherwise.
class ChartEditor {
public:
    /// The chart's capacity, in judge timings. An edit that would reach it is refused.
    static constexpr int kCapacity = 2000;

    enum class Outcome {
        Added,
        Removed,
        /// The chart would get too full, so nothing has changed.
        Overflow,
        /// There was nothing to do.
        Nothing,
    };

    /// Copies the chart without the notes that nobody can play, since nobody could delete them here either.
    explicit ChartEditor(const IFumenSequence& original);

    std::shared_ptr<const EditableFumenData> Chart() const { return _editableFumenSequence; }
    const EditOperationHistory& History() const { return _commandHistory; }

    /// Removes the notes that start at about that place; where there is none, adds a tap. At the chart's end
    /// it adds none: an author's fingers often go on when the song is over.
    Outcome Tap(AppendShortNoteCommand tap);
    /// Adds a hold, which ends with the chart at the latest. Notes that start at about its place are removed
    /// first, in a step of their own.
    Outcome Hold(AppendLongNoteCommand hold);
    /// Removes the notes. It counts as a step of undo even when there are none.
    void Delete(std::span<const INote> notes);
    void Clear() { Delete(_editableFumenSequence->Notes()); }

    /// Remembers notes for any number of pastes. `origin` is the time that a paste puts at its cursor.
    void Copy(std::vector<INote> notes, Sector origin);
    bool HasCopied() const { return _copied.has_value(); }
    /// Adds the copied notes in place of those that they meet. Whatever the tempo, they keep their places
    /// among the beats. Those that would lie outside the chart are left out.
    Outcome Paste(Sector cursor);

    /// `Undo` and `Redo` do nothing when there is no step to take back or to repeat.
    void Undo();
    void Redo();

private:
    struct Copied {
        std::vector<INote> notes;
        Sector origin;
    };

    std::shared_ptr<EditableFumenData> _editableFumenSequence;
    EditOperationHistory _commandHistory;
    std::optional<Copied> _copied;
};

}  // namespace Zentile
