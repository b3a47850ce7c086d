/*
 * Translates notes and the records of finished edits into queries, whose commands carry no
 * identifiers. `Inverse` serves undo and `Convert` redo; both rest on the same two helpers, as do
 * the plain delete and append queries. Nothing here touches a chart.
 */
#include "scenes/editor/model/EditCommandSupport.h"

namespace Zentile::EditCommandSupport {
namespace {

IEditCommand Deletion(const INote& note) {
    return DeleteNoteCommand{note.Position, note.Lane};
}

IEditCommand Addition(const INote& note) {
    // A hold would lose its end and its chip in a tap's command, so it is tested for first.
    if (const std::optional<LongNote> hold = note.AsLong())
        return AppendLongNoteCommand{hold->Position, hold->End(), hold->Lane, hold->Chip};
    return AppendShortNoteCommand{note.Position, note.Lane};
}

}  // namespace

EditQuery Inverse(const EditOperatiionRecord& record) {
    std::vector<INote> added;
    std::vector<INote> removed;
    // A removal cancels the addition of the same note earlier in the record. From add A, remove A,
    // remove B, only B is left to be restored.
    for (const IEditOperation& operation : record.Operations) {
        if (const auto* addition = std::get_if<AppendNoteOperation>(&operation)) {
            added.push_back(addition->Note);
        } else if (const INote& note = std::get<DeleteNoteOperation>(operation).Note;
                   std::erase(added, note) == 0) {
            removed.push_back(note);
        }
    }
    EditQuery query = ToDeleteQuery(added);
    for (const INote& note : removed) query.Commands.push_back(Addition(note));
    return query;
}

EditQuery Convert(const EditOperatiionRecord& record) {
    EditQuery query;
    for (const IEditOperation& operation : record.Operations) {
        const auto* addition = std::get_if<AppendNoteOperation>(&operation);
        query.Commands.push_back(addition ? Addition(addition->Note)
                                          : Deletion(std::get<DeleteNoteOperation>(operation).Note));
    }
    return query;
}

EditQuery ToDeleteQuery(std::span<const INote> notes) {
    EditQuery query;
    for (const INote& note : notes) query.Commands.push_back(Deletion(note));
    return query;
}

EditQuery ToAppendQuery(std::span<const INote> notes) {
    EditQuery query;
    for (const INote& note : notes) query.Commands.push_back(Addition(note));
    return query;
}

}  // namespace Zentile::EditCommandSupport
