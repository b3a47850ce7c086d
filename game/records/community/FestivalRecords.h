#pragma once

#include "net/api/FestivalContent.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The festivals for which players make charts.
class FestivalRecords final : public SingletonMonoBehaviour<FestivalRecords> {
public:
    static const RecordList<Festival::FumenCreateContent>& FumenCreateContents() {
        return Instance()->_festivals;
    }
    static Record<Festival::FumenCreateContent> GetFumenCreate(int id);
    /// What each festival has in common with those of any kind.
    static RecordList<Festival::Content> Contents();
    /// Emits the festivals after their details have been refreshed.
    static Engine::Stream<RecordList<Festival::Content>> OnChange() {
        return Instance()->_onChange.AsStream();
    }

    /// Asks for the festivals, then for their details. The known ones stay until both have come.
    static Engine::Task<bool> Reset();
    /// Refreshes the festivals' details. A festival for which the server has none is dropped until the next
    /// `Reset`.
    static Engine::Task<bool> UpdateDetails();

private:
    static Engine::Task<bool> UpdateDetailsOf(RecordList<Festival::Content> contents);

    RecordList<Festival::FumenCreateContent> _festivals;
    Engine::Subject<RecordList<Festival::Content>> _onChange;
};

}  // namespace Zentile
