/*
 * Names the request that fetches the exchange offers and leaves the rest of the refresh to
 * `ResetFrom`.
 */
#include "records/store/ExchangeRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Item.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<ExchangeRecords> registration;

}  // namespace

Task<bool> ExchangeRecords::Reset() {
    return ResetFrom(GameRequest::Item::GetExchangeInfo());
}

}  // namespace Zentile
