/*
 * Fetches the login bonuses and replaces the held list as a whole, so that subscribers get
 * complete lists and not single changes.
 */
#include "records/player/LoginBonusRecords.h"

#include "engine/content/Registration.h"
#include "net/api/UserHistory.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<LoginBonusRecords> registration;

}  // namespace

Task<bool> LoginBonusRecords::Reset() {
    return Refresh(GameRequest::User::GetLoginBonusInfo(),
                   [](List bonuses) { Instance()->_bonuses.Replace(std::move(bonuses)); });
}

}  // namespace Zentile
