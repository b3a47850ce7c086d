#pragma once

#include <optional>

#include "engine/stream/ReactiveValue.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The ids of the music packs that the player owns.
class PurchasedPackRecords final : public SingletonMonoBehaviour<PurchasedPackRecords> {
public:
    /// None, which is not the same as no packs, until the first refresh.
    using PackIds = std::optional<std::vector<int>>;

    static const PackIds& Packs() { return Instance()->_packs.Get(); }
    /// The present list at once, then each new one.
    static Engine::Stream<PackIds> OnChangeRecords() { return Instance()->_packs.Values(); }

    static Engine::Task<bool> Reset();

private:
    Engine::ReactiveValue<PackIds> _packs;
};

}  // namespace Zentile
