#pragma once

#include "scenes/editor/model/EditOperatiionRecord.h"
#include "scenes/editor/model/EditQuery.h"
#include "scenes/editor/model/EditableFumenData.h"

/// Carries queries out on a chart. A command that the chart refuses leaves nothing in the record.
namespace Zentile::FumenEditOperation {

EditOperatiionRecord Apply(EditableFumenData& sequence, const EditQuery& query);
/// As `Apply`, but each addition first removes the notes that `SearchDeletableNotes` finds at its start.
EditOperatiionRecord ApplyStrictly(EditableFumenData& sequence, const EditQuery& query);

EditOperatiionRecord Append(EditableFumenData& sequence, std::span<const AppendShortNoteCommand> taps);
EditOperatiionRecord Append(EditableFumenData& sequence, std::span<const AppendLongNoteCommand> holds);
/// Removes the notes with these identifiers.
EditOperatiionRecord Delete(EditableFumenData& sequence, std::span<const int> notes);

/// The notes that an addition at that place replaces: those of the lane that start within ten ticks of it.
std::vector<INote> SearchDeletableNotes(const EditableFumenData& sequence, Sector timing, Lane lane);

/// Whether the additions would bring the chart's judge timings to its capacity or beyond. Nothing is taken
/// off for deletions or for notes that would be replaced.
bool CheckOverflow(const EditableFumenData& sequence, const EditQuery& query);
bool CheckOverflow(const EditableFumenData& sequence, std::span<const AppendShortNoteCommand> taps);
bool CheckOverflow(const EditableFumenData& sequence, std::span<const AppendLongNoteCommand> holds);

}  // namespace Zentile::FumenEditOperation
