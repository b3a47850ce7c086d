#pragma once

#include "core/model/player/PresentSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The present box, and the presents that were taken out of it. A refresh publishes them in this order.
class PresentRecords final : public SingletonMonoBehaviour<PresentRecords> {
public:
    using List = RecordList<PresentSpecification>;

    static const List& Presents() { return Instance()->_box.Get(); }
    static const List& ReceivedPresents() { return Instance()->_received.Get(); }
    static Engine::Stream<List> OnChangePresents() { return Instance()->_box.OnChange(); }
    static Engine::Stream<List> OnChangeReceivedPresents() { return Instance()->_received.OnChange(); }

    static Engine::Task<bool> Reset();

private:
    PublishedList<Record<PresentSpecification>> _box;
    PublishedList<Record<PresentSpecification>> _received;
};

}  // namespace Zentile
