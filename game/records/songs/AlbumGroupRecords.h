#pragma once

#include "core/model/store/AlbumGroupSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The headlines under which the albums of the song lottery are grouped.
class AlbumGroupRecords final : public ListCache<AlbumGroupRecords, AlbumGroupSpecification> {
public:
    static const RecordList<AlbumGroupSpecification>& AlbumGroups() { return Held().Get(); }
    static Engine::Stream<RecordList<AlbumGroupSpecification>> OnChangeAlbumGroups() {
        return Held().OnChange();
    }

    static Engine::Task<bool> Reset();
};

}  // namespace Zentile
