/*
 * Fetches the ids of the owned packs and puts them into the reactive value that `Packs` and
 * `OnChangeRecords` read from.
 */
#include "records/store/PurchasedPackRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Billing.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PurchasedPackRecords> registration;

}  // namespace

Task<bool> PurchasedPackRecords::Reset() {
    return Refresh(GameRequest::Billing::GetPurchasedPackList(),
                   [](PackIds packs) { Instance()->_packs.Replace(std::move(packs)); });
}

}  // namespace Zentile
