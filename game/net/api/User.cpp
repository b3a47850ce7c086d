/*
 * Reads the player's profile, stamina, items and markers, and sends the commands that change them.
 * Small readers are shared among the commands: the account reader serves the player's own profile
 * and that of others, and the stamina reader serves the own profile and the separate stamina
 * command. In the own profile the account's keys lie at the top of the reply, but in another
 * player's they lie within "user_data". The marker reader is a template whose body stands at the
 * end, with an instantiation for both kinds of marker.
 */
#include "net/api/User.h"

#include "core/util/DateTimeConverter.h"
#include "net/api/Command.h"
#include "net/api/Item.h"

using namespace Engine;

namespace Zentile::GameRequest::User {
namespace {

Record<UserAccount> ReadAccount(Parser profile) {
    // Designated initializers must stand in the order in which the record declares its fields, so
    // a new field has to be put in at its place and not simply at the end.
    return MakeRecord<UserAccount>({
        .Name = profile.Text("name"),
        .Identifier = profile.OptionalText("player_id"),
        .Comment = profile.Text("comment"),
        .RegistedDate = profile.Date("regist_time"),
        .LastLoginDate = profile.Date("last_login_time"),
        .LastCommentDate = profile.Date("last_comment_time"),
        .Level = profile.Int("lv"),
        .LevelCapacity = profile.Int("cap_lv"),
        .Experience = profile.Int("own_exp"),
        .ExperienceCapacity = profile.Int("max_exp"),
    });
}

// The server sends two moments, but the record keeps the first and the gap between them in
// seconds. An update at 12:00:00 with a recovery at 12:05:00 gives a `Latency` of 300 seconds. The
// gap is not clamped, so a recovery time before the update gives a negative one.
Record<PlayerStamina> ReadStamina(Parser result) {
    const DateTime updated = result.Date("stamina_updated_time");
    const DateTime recovery = result.Date("stamina_recovery_time");
    return MakeRecord<PlayerStamina>({
        .Current = result.Int("stamina"),
        .Capacity = result.Int("max_stamina"),
        .UpdatedDate = updated,
        .Latency = std::chrono::seconds(recovery.UnixSeconds() - updated.UnixSeconds()),
    });
}

// Adds the deadline to what `Item::ReadPacket` reads, replacing any value that it has set there.
// `ExchangeItem` uses `Item::ReadPacket` directly, so the packets it gives do not go through this
// step.
ItemPacket ReadOwnedItem(Parser entry) {
    ItemPacket packet = Item::ReadPacket(entry);
    packet.Deadline = DateTimeConverter::ToPositiveLocalizedDateTime(entry.Long("deadline"));
    return packet;
}

template <class Marker>
Record<Marker> ReadOffered(Parser entry) {
    // No slip: what the server calls "accessibility" here is whether the skin is listed.
    return ReadMarker<Marker>(entry, "open_flg", "accessibility");
}

// Shared by both stamina checks, whose replies have the same keys. `IsSufficient` comes from the
// server's "play_flg" and is not worked out from the shortage.
CheckedStaminaStatus ReadStaminaCheck(Parser result) {
    return {.Shortage = result.Int("shortage_stamina"), .IsSufficient = result.Int("play_flg") == 1};
}

}  // namespace

Reply<SelfProfile> GetSelfProfile() {
    return Ask<SelfProfile>("user.GetSelfProfile", {}, [](Parser result) -> std::optional<SelfProfile> {
        const auto items = RequiredListIn(result, "item_list", ReadOwnedItem);
        // A reply without the item list drops the account and the stamina too. The caller then
        // gets a `SelfProfile` whose members have their `Default` records.
        if (!items) return std::nullopt;
        return SelfProfile{ReadAccount(result), ReadStamina(result), *items};
    });
}

Reply<Record<UserAccount>> GetProfile(const UserIdentifier& user) {
    const auto read = [](Parser result) {
        result.Require("user_data");
        const Parser profile = result.Object("user_data");
        // "user_data" is there by now, but its value may be no object. That is not a failure of
        // the task: it gives the `Default` account, without data.
        return profile ? std::optional(ReadAccount(profile)) : std::nullopt;
    };
    // The last argument takes the place of the null record that a refusal would otherwise give, so
    // the contents can be read even when `HasData` is false.
    return Ask("user.GetProfile", {{"player_id", user.ToString()}}, read, UserAccount::Default());
}

Reply<Record<PlayerStamina>> GetStaminaData() {
    return Ask("user.GetStaminaData", {}, ReadStamina, PlayerStamina::Default());
}

Reply<> SetUserName(const std::string& name) {
    return Send("user.SetUserName", {{"name", name}});
}

Reply<std::vector<ItemPacket>> GetUserItemData() {
    return AskList("user.GetUserItemData", {}, "item_list", ReadOwnedItem);
}

Reply<Markers> GetMarker() {
    return Ask<Markers>("user.GetMarker", {}, [](Parser result) {
        const auto markers = RequiredListIn(result, "marker_info_list", ReadOffered<MarkerData>);
        const auto holdMarkers = RequiredListIn(result, "long_marker_info_list", ReadOffered<HoldMarkerData>);
        // One missing list drops the other as well, so `Markers` with data comes from a reply that
        // had both. A list that is there but empty still counts.
        return markers && holdMarkers ? std::optional<Markers>({*markers, *holdMarkers}) : std::nullopt;
    });
}

Reply<int> RecoveryStamina(int value, ItemKind itemKind) {
    return Ask<int>("user.RecoveryStamina", {{"value", value}, {"item_kind", itemKind}},
                    Int("recovery_stamina"));
}

Reply<CheckedStaminaStatus> CheckStamina(const std::string& fumen) {
    return Ask<CheckedStaminaStatus>("user.CheckStamina", {{"fumen_id", fumen}}, ReadStaminaCheck);
}

// Asks by the number of a matching method and not by a chart, because in a random match the server
// chooses the chart.
Reply<CheckedStaminaStatus> CheckRandomMatchingStamina(int matching) {
    return Ask<CheckedStaminaStatus>("user.CheckRandomMatchingStamina", {{"random_matching_id", matching}},
                                     ReadStaminaCheck);
}

Reply<std::optional<std::vector<ItemPacket>>> ExchangeItem(int convertId, int count) {
    return Ask<std::optional<std::vector<ItemPacket>>>("user.ExchangeItem",
                                                       {{"convert_id", convertId}, {"count", count}},
                                                       RequiredList("exchange_item_list", Item::ReadPacket));
}

Reply<std::optional<CoinExchangeContent>> ExchangeCoinDetail(int convertId) {
    const auto read = [](Parser result) {
        // The three amounts of each currency are taken as sent; none is worked out from the other
        // two.
        return CoinExchangeContent{
            .AllBlock = result.Int("cost_zBlock"),
            .PaidBlock = result.Int("zBlock_record_point"),
            .FreeBlock = result.Int("zBlock_free_point"),
            .AllCoin = result.Int("convert_coin"),
            .CoinPaid = result.Int("coin_record_point"),
            .CoinFree = result.Int("coin_free_point"),
        };
    };
    return Ask<std::optional<CoinExchangeContent>>("user.ExchangeCoinDetail", {{"convert_id", convertId}},
                                                   read);
}

// The body is here and not in the header, so other files can use just the types instantiated
// below. The two keys are both string views: swapping them compiles, and reads each setting from
// the other's key.
template <class Marker>
Record<Marker> ReadMarker(Parser entry, std::string_view accessibilityKey, std::string_view visibilityKey) {
    return MakeRecord<Marker>({
        .Identifier = entry.Int("marker_id"),
        .Title = entry.Text("title"),
        .Comment = entry.Text("comment"),
        .Accessibility = entry.Enum<Accessibility>(accessibilityKey),
        .Visibility = entry.Enum<Visibility>(visibilityKey),
        .StartDateTime = entry.Date("start_date"),
        .EndDateTime = entry.Date("end_date"),
        .Priority = entry.Int("priority"),
    });
}

// A further marker type needs a line of its own here, or its use in another file fails at link
// time.
template Record<MarkerData> ReadMarker(Parser, std::string_view, std::string_view);
template Record<HoldMarkerData> ReadMarker(Parser, std::string_view, std::string_view);

}  // namespace Zentile::GameRequest::User
