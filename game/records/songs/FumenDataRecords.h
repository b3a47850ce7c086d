#pragma once

#include <map>

#include "core/model/FumenSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

class FumenData;

/// The notes of charts, fetched once and kept for as long as the game runs. It is never refreshed.
class FumenDataRecords final : public SingletonMonoBehaviour<FumenDataRecords> {
public:
    using Chart = std::shared_ptr<const FumenData>;

    /// Gives a chart's notes, the same object every time; those who ask while it is on its way share one
    /// request. Null after any failure, the request layer's exceptions included, and the next call then asks
    /// again.
    static Engine::Task<Chart> Load(const Record<FumenSpecification>& fumen);

private:
    Engine::Task<Chart> Fetch(Record<FumenSpecification> fumen);

    std::map<std::string, Chart> _cachedFumens;
    std::map<std::string, Engine::Task<Chart>> _currentProcess;
};

}  // namespace Zentile
