#pragma once

#include <span>

#include "scenes/editor/model/EditOperatiionRecord.h"
#include "scenes/editor/model/EditQuery.h"

/// Turns records and notes into queries.
namespace Zentile::EditCommandSupport {

/// The query that undoes a record. It first deletes what the record added, since a note that was replaced lay
/// at the same place, and then adds what it removed. A note that the record both added and removed is left
/// out.
EditQuery Inverse(const EditOperatiionRecord& record);
/// The query that does a record again.
EditQuery Convert(const EditOperatiionRecord& record);

EditQuery ToDeleteQuery(std::span<const INote> notes);
/// The query that adds copies of the notes.
EditQuery ToAppendQuery(std::span<const INote> notes);

}  // namespace Zentile::EditCommandSupport
