/*
 * Answers questions about a store offer, with the item catalogue passed in as a lookup function
 * and records without a valid id treated as missing.
 */
#include "core/model/store/ExchangeSpecification.h"

namespace Zentile::ExchangeSupport {

bool IsCoinExchange(const Record<ExchangeSpecification>& exchange) {
    // Validity is tested first because it also covers null, which the second operand would
    // dereference.
    return IdentifiableExtend::IsValid(exchange) && exchange->Method == ExchangeMethod::Exchange;
}

RecordList<ItemSpecification> GetContents(const ExchangeSpecification& exchange,
                                          const std::function<Record<ItemSpecification>(int)>& findItem) {
    RecordList<ItemSpecification> items;
    for (const ItemPacket& packet : exchange.Contents) {
        if (auto item = findItem(packet.Item); IdentifiableExtend::IsValid(item))
            items.push_back(std::move(item));
    }
    return items;
}

}  // namespace Zentile::ExchangeSupport
