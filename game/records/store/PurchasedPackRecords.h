#pragma once

#include <optional>

#include "engine/stream/ReactiveValue.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The ids of the music packs that the player owns.
class PurchasedPackRecords final : public SingletonMonoBehaviour<PurchasedPackRecords> {
public:
    /// The ids of the owned packs. Until the first refresh there is no list, which is not the same as an
    /// empty one.
    using PackIds = std::optional<std::vector<int>>;

    static const PackIds& Packs() { return Instance()->_packs.Get(); }
    /// Emits the ids as they stand at once, then each new list.
    static Engine::Stream<PackIds> OnChangeRecords() { return Instance()->_packs.Values(); }

    static Engine::Task<bool> Reset();

private:
    Engine::ReactiveValue<PackIds> _packs;
};

}  // namespace Zentile
