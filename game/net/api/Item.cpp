/*
 * Fetches the items and the exchanges in which items are turned into others, and reads them into
 * records. An exchange names its cost and its contents as packets, an item id with a count, so the
 * names and icons of those items must come from the item list.
 */
#include "net/api/Item.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Item {
namespace {

// Turns numbers below `least` into an absent value, so that they cannot be mistaken for a count.
std::optional<int> AtLeast(int least, int value) {
    return value >= least ? std::optional(value) : std::nullopt;
}

Record<ExchangeSpecification> ReadExchange(Parser entry) {
    return MakeRecord<ExchangeSpecification>({
        .Identifier = entry.Int("convert_id"),
        .Name = entry.Text("name"),
        .Comment = entry.Text("comment"),
        .Accessibility = entry.Int("accessibility") == 1,
        .IconPath = entry.Text("icon_path"),
        .Cost = entry.Objects("cost", ReadPacket),
        .Contents = entry.Objects("converted", ReadPacket),
        .WorkableCount = AtLeast(0, entry.Int("rest_num")),
        .WorkableCapacity = AtLeast(1, entry.Int("limit_num")),
        .Method = entry.Enum<ExchangeMethod>("convert_kind"),
    });
}

}  // namespace

Reply<RecordList<ItemSpecification>> GetItemInfo() {
    return Ask<RecordList<ItemSpecification>>("item.GetItemInfo", {},
                                              RequiredList("item_info_list", ReadItem));
}

Reply<RecordList<ExchangeSpecification>> GetExchangeInfo() {
    // The key is the same as in `GetItemInfo`, though the elements here are exchanges and need
    // `ReadExchange`.
    return AskList("item.GetExchangeInfo", {}, "item_info_list", ReadExchange);
}

Record<ItemSpecification> ReadItem(Parser entry) {
    return MakeRecord<ItemSpecification>({
        .Identifier = entry.Int("item_id"),
        .Ability = entry.Enum<ItemAbility>("ability"),
        .Value = entry.Int("value"),
        .Name = entry.Text("name"),
        .Comment = entry.Text("comment"),
        .IconPath = entry.Text("icon_path"),
        .Accessibility = entry.Enum<Accessibility>("accessibility"),
    });
}

ItemPacket ReadPacket(Parser entry) {
    return {.Item = entry.Int("item_id"), .Count = entry.Int("count")};
}

}  // namespace Zentile::GameRequest::Item
