#pragma once

#include "core/model/store/ExchangeSpecification.h"
#include "core/util/Parser.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::Item {

Reply<RecordList<ItemSpecification>> GetItemInfo();
Reply<RecordList<ExchangeSpecification>> GetExchangeInfo();

/// Reads one item of `GetItemInfo`. The file that mirrors the list has the same keys.
Record<ItemSpecification> ReadItem(Parser entry);
/// Reads a quantity of an item, without a deadline.
ItemPacket ReadPacket(Parser entry);

}  // namespace Zentile::GameRequest::Item
