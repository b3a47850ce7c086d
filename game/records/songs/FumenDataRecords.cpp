/*
 * Loads chart data by the chart's id and shares the work between callers. Load answers from the
 * finished charts, then from a fetch still under way, and only then starts a new Fetch. Failures
 * come back as null and are not remembered, so a later call tries again.
 */
#include "records/songs/FumenDataRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Lab.h"
#include "net/api/Music.h"
#include "play/chart/FumenData.h"
#include "records/local/CacheAssets.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<FumenDataRecords> registration;

using Chart = FumenDataRecords::Chart;

Task<Chart> Download(Record<FumenSpecification> fumen) {
    if (EnumExtend::IsOfficial(fumen->Kind))
        co_return (co_await GameRequest::Music::GetOfficialFumenData(fumen->Identifier)).Contents;
    co_return (co_await GameRequest::Lab::DownloadSeq(fumen->Identifier)).Contents.sequence;
}

}  // namespace

Task<Chart> FumenDataRecords::Load(const Record<FumenSpecification>& fumen) {
    if (!IdentifiableExtend::IsValid(fumen)) return Done<Chart>(nullptr);
    FumenDataRecords& self = *Instance();
    const std::string& id = fumen->Identifier;
    if (self._cachedFumens.contains(id)) return Done(self._cachedFumens.at(id));
    if (self._currentProcess.contains(id)) return self._currentProcess.at(id);

    Task<Chart> fetch = self.Fetch(fumen);
    // A fetch that has already ended has also run its erase, so an entry added now would never
    // leave the map.
    if (fetch.IsPending()) self._currentProcess.emplace(id, fetch);
    return fetch;
}

Task<Chart> FumenDataRecords::Fetch(Record<FumenSpecification> fumen) {
    co_await InProcessHome();
    // Refers into the coroutine's own copy of the record, which lives across the waits.
    const std::string& id = fumen->Identifier;
    // This comes before the waiters resume, so that one who tries again at once starts a new fetch.
    const Subscription leave([&] { _currentProcess.erase(id); });
    try {
        if (!EnumExtend::IsOfficial(fumen->Kind)) {
            const std::string text = co_await CacheAssets::LoadAsync("Edits/Data/" + id);
            // A chart found on the device is returned without entering _cachedFumens, so each
            // later load reads the file again.
            if (!text.empty()) co_return std::make_shared<const FumenData>(text);
        }
        const Chart chart = co_await Download(fumen);
        // Null is kept out, as Load would otherwise hand it out for good.
        if (chart) _cachedFumens.emplace(id, chart);
        co_return chart;
    } catch (const std::exception& error) {
        Log::Warning("[Fumen Load] load error {}", error.what());
        co_return nullptr;
    }
}

}  // namespace Zentile
