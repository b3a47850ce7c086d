/*
 * Keeps the item table, read from the device at start and replaced by `Reset`, which also stores
 * it. Either way the items pass through `WithUniqueIds` before they replace the table.
 */
#include "records/store/ItemAttributeRecords.h"

#include <set>

#include "engine/content/Registration.h"
#include "net/api/Item.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<ItemAttributeRecords> registration;

constexpr std::string_view kTablePath = "Data/ItemList";

// The keys must be those of `GameRequest::Item::ReadItem`, with which `Start` reads the table
// back.
JsonObject WriteItem(const ItemSpecification& item) {
    return {
        {"item_id", item.Identifier}, {"name", item.Name},   {"comment", item.Comment},
        {"ability", item.Ability},    {"value", item.Value}, {"accessibility", item.Accessibility},
        {"icon_path", item.IconPath},
    };
}

RecordList<ItemSpecification> WithUniqueIds(RecordList<ItemSpecification> items) {
    std::set<int> ids;
    for (const auto& item : items) {
        // `insert` reports an id seen before by a false `second`, so the ids 5, 6, 5 throw at the
        // third item.
        if (!ids.insert(item->Identifier).second)
            throw ArgumentError(fmt::format("item {} is listed twice", item->Identifier));
    }
    return items;
}

}  // namespace

RecordList<ItemSpecification> ItemAttributeRecords::Get(ItemAbility ability) {
    return AllOf(Items(), [ability](const ItemSpecification& item) { return item.Ability == ability; });
}

Task<bool> ItemAttributeRecords::Reset() {
    return Refresh(GameRequest::Item::GetItemInfo(), [](RecordList<ItemSpecification> items) {
        Instance()->_items = WithUniqueIds(std::move(items));
        // Saving comes after the check, so a list with a repeated id does not overwrite the stored
        // table.
        RecordFile::Save(kTablePath, RecordFile::ArrayOf(Items(), WriteItem));
    });
}

void ItemAttributeRecords::Start() {
    RecordFile::ReadArray(kTablePath, [this](auto entries) {
        _items = WithUniqueIds(Parser::Objects(entries, GameRequest::Item::ReadItem));
    });
}

}  // namespace Zentile
