/*
 * Lets callers read the exchange offers, watch them for changes and refresh them, all on the one
 * list that `Held` gives for this class.
 */
#pragma once

#include "core/model/store/ExchangeSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The offers to exchange items.
class ExchangeRecords final : public ListCache<ExchangeRecords, ExchangeSpecification> {
public:
    static const RecordList<ExchangeSpecification>& ExchangePacks() { return Held().Get(); }
    static Engine::Stream<RecordList<ExchangeSpecification>> OnChangeExchangeRecords() {
        return Held().OnChange();
    }

    static Engine::Task<bool> Reset();
};

}  // namespace Zentile
