#pragma once

#include "core/model/Music.h"
#include "core/scene/ActivityScene.h"
#include "records/songs/EditDrafts.h"

/// Which songs, charts and drafts the Lab offers.
namespace Zentile::LabRules {

/// With this many usable drafts no further one is begun.
inline constexpr int kDraftLimit = 16;

/// Whether the song is known and not hidden.
bool IsListed(const Record<Music>& music);

/// Whether the present mode can play the song, be it hidden or not.
bool IsPlayableNow(const Record<Music>& music);

/// Whether the player may make charts for the song in that mode.
bool IsEditable(const Music& music, ActivityMode mode);

/// The songs for which a new chart can be begun in the present mode, sorted by their readings.
RecordList<Music> SongsForNewChart();

/// The songs among which the search by song looks in the present mode, sorted by their readings.
RecordList<Music> SongsToSearch();

/// The device's drafts whose song is listed. The others are neither shown nor counted.
RecordList<IncompleteEditFumen> UsableDrafts();
/// The usable draft with that id; null when there is none.
Record<IncompleteEditFumen> FindUsableDraft(const SerializableGuid& id);

}  // namespace Zentile::LabRules
