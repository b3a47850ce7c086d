#pragma once

#include "core/model/Record.h"
#include "core/model/player/PlayStageRecord.h"

/// The files of the play history: one for each play, named after its session, with every judged point.
namespace Zentile::PlayResultFile {

/// Writes the play's file. False when it could not be written.
bool Save(const PlayStageRecord& play);
void Remove(const SerializableGuid& session);

/// The stored plays in the order of their files' names, without those that are damaged. Thousands must not
/// hold up the game's start, so the judged points, which are nearly all of a file, are read when somebody
/// looks at them.
RecordList<PlayStageRecord> LoadAll();

}  // namespace Zentile::PlayResultFile
