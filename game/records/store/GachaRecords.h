#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/model/store/AlbumGroupSpecification.h"
#include "core/model/store/GachaSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The song lotteries. `OnChangeRecords` and `Get` know the locked ones too.
class GachaRecords final : public ListCache<GachaRecords, GachaSpecification> {
public:
    static Engine::Stream<RecordList<GachaSpecification>> OnChangeRecords() { return Held().OnChange(); }
    static Record<GachaSpecification> Get(int id) { return FirstWithId(Held().Get(), id); }

    /// The lotteries that are on offer.
    static RecordList<GachaSpecification> Products();
    /// The group's albums in its order, locked ones too. Ids that name no lottery are left out.
    static RecordList<GachaSpecification> AlbumsOf(const AlbumGroupSpecification& group);
    /// The first lottery on offer that holds the song, or the chart's song. The one whose id is `preferred`
    /// comes before all others.
    static Record<GachaSpecification> Search(const Record<Music>& music, int preferred = 0);
    static Record<GachaSpecification> Search(const Record<FumenSpecification>& fumen);

    static Engine::Task<bool> Reset();

private:
    static Record<GachaSpecification> Holding(int music, int preferred = 0);
};

}  // namespace Zentile
