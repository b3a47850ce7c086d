#pragma once

#include <optional>
#include <vector>

#include "net/api/Reply.h"

/// Music packs, paid in the premium currency.
namespace Zentile::GameRequest::Billing {

Reply<> BuyzBlockPack(int packId, float price);

/// The ids of the packs that the player owns. Fails at one that is no integer.
Reply<std::optional<std::vector<int>>> GetPurchasedPackList();

}  // namespace Zentile::GameRequest::Billing
