#pragma once

#include "core/model/store/ItemSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// Every kind of item, mirrored on the device.
class ItemAttributeRecords final : public SingletonMonoBehaviour<ItemAttributeRecords> {
public:
    static const RecordList<ItemSpecification>& Items() { return Instance()->_items; }
    static Record<ItemSpecification> Get(int id) { return FirstWithId(Items(), id); }
    static RecordList<ItemSpecification> Get(ItemAbility ability);

    /// Refreshes the items. Fails with `ArgumentError`, and changes nothing, when the server lists an id
    /// twice.
    static Engine::Task<bool> Reset();

private:
    void Start() override;

    RecordList<ItemSpecification> _items;
};

}  // namespace Zentile
