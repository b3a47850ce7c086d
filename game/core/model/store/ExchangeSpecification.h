#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/model/Record.h"
#include "core/model/store/ItemPacket.h"
#include "core/model/store/ItemSpecification.h"

namespace Zentile {

/// `Exchange` turns the premium currency into coins; `Purchase` buys any other item.
enum class ExchangeMethod { Exchange = 1, Purchase = 2 };

/// An offer of items for items.
struct ExchangeSpecification {
    int Identifier = 0;
    std::string Name;
    std::string Comment;
    bool Accessibility = false;  ///< Whether the offer is open.
    std::string IconPath;
    /// What the offer costs. The count of the first packet is shown as the price.
    std::vector<ItemPacket> Cost;
    std::vector<ItemPacket> Contents;
    std::optional<int> WorkableCount;     ///< How often it can still be taken, where that is limited.
    std::optional<int> WorkableCapacity;  ///< How often it can be taken in all, where that is limited.
    ExchangeMethod Method{};
};

/// What one coin exchange would cost and give, as the server states it before the player confirms.
struct CoinExchangeContent {
    int AllBlock = 0;
    int PaidBlock = 0;
    int FreeBlock = 0;
    int AllCoin = 0;
    int CoinPaid = 0;
    int CoinFree = 0;
};

namespace ExchangeSupport {

bool IsCoinExchange(const Record<ExchangeSpecification>& exchange);

/// The items that the offer gives, in order, without those that `findItem` (the item catalogue) does not
/// know.
RecordList<ItemSpecification> GetContents(const ExchangeSpecification& exchange,
                                          const std::function<Record<ItemSpecification>(int)>& findItem);

}  // namespace ExchangeSupport
}  // namespace Zentile
