/*
 * Lets callers read the packs, watch them for changes and refresh them, all on the one list that
 * `Held` gives.
 */
#pragma once

#include "core/model/store/MusicPack.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The music packs of the store.
class MusicPackRecords final : public ListCache<MusicPackRecords, MusicPack> {
public:
    static const RecordList<MusicPack>& Packs() { return Held().Get(); }
    static Engine::Stream<RecordList<MusicPack>> OnChangePackRecords() { return Held().OnChange(); }

    static Engine::Task<bool> Reset();
};

}  // namespace Zentile
