#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/model/MarkerData.h"
#include "core/model/player/PlayerStamina.h"
#include "core/model/player/UserAccount.h"
#include "core/model/store/ExchangeSpecification.h"
#include "core/util/Parser.h"
#include "net/api/Reply.h"

/// The player's profile, stamina and possessions. `UserSettings.h` and `UserHistory.h` have the rest.
namespace Zentile::GameRequest::User {

struct SelfProfile {
    Record<UserAccount> account = UserAccount::Default();
    Record<PlayerStamina> stamina = PlayerStamina::Default();
    std::vector<ItemPacket> items;
};

struct Markers {
    RecordList<MarkerData> markers;
    RecordList<HoldMarkerData> holdMarkers;
};

struct CheckedStaminaStatus {
    int Shortage = 0;
    bool IsSufficient = false;
};

/// Whether a number names an `ItemAbility` or an item.
enum class ItemKind { Ability = 0, Id = 1 };

/// These three fetch a profile or the stamina, and give the `Default` records without data. `GetProfile`
/// fails when "user_data" is absent.
Reply<SelfProfile> GetSelfProfile();
Reply<Record<UserAccount>> GetProfile(const UserIdentifier& user);
Reply<Record<PlayerStamina>> GetStaminaData();

Reply<> SetUserName(const std::string& name);
Reply<std::vector<ItemPacket>> GetUserItemData();
Reply<Markers> GetMarker();

/// Restores stamina for the item or ability that `value` names, and gives the points that were added.
Reply<int> RecoveryStamina(int value, ItemKind itemKind);
/// Whether the stamina suffices for a chart, or for a match in a `RandomMatchingMethod`.
Reply<CheckedStaminaStatus> CheckStamina(const std::string& fumen);
Reply<CheckedStaminaStatus> CheckRandomMatchingStamina(int matching);

/// Takes an offer `count` times, and gives the items received.
Reply<std::optional<std::vector<ItemPacket>>> ExchangeItem(int convertId, int count);
Reply<std::optional<CoinExchangeContent>> ExchangeCoinDetail(int convertId);

/// Reads one `MarkerData` or `HoldMarkerData` of `GetMarker`. Two keys are arguments, because the file that
/// mirrors the lists names them otherwise.
template <class Marker>
Record<Marker> ReadMarker(Parser entry, std::string_view accessibilityKey, std::string_view visibilityKey);

}  // namespace Zentile::GameRequest::User
