/*
 * Asks the server for adverts and the bonuses they bring, and for the address of a sample video.
 * The three claims go out as one command and differ in the kind and the target that Claim packs.
 * CheckVideoTerm turns the numbered offers of a reply into three flags through ReadOffers.
 */
#include "net/api/Video.h"

#include <map>

#include "engine/base/Strings.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Video {
namespace {

constexpr std::string_view kGetBonus = "video.GetChanceTimeBonus";

JsonObject Claim(BonusKind kind, Json target) {
    return {{"kind", kind}, {"target_data", std::move(target)}};
}

// Accepts blanks around the number and one plus sign, as in ' +12 '. A plus before a minus stays,
// so that +-1 is not taken for -1. 2147483648 is beyond int and does not count as a number.
bool IsNumber(std::string_view key) {
    key = Trim(key);
    if (key.starts_with('+') && !key.starts_with("+-")) key.remove_prefix(1);
    return ParseNumber<int>(key).has_value();
}

// The offers stand under numbered keys, among whatever else the reply holds. The numbers mean nothing.
AdvertiseServiceStatus ReadOffers(Parser result) {
    std::map<BonusKind, bool> isOpen;
    for (const auto& [key, value] : result.Members()) {
        const Parser offer = value;
        if (!offer || !IsNumber(key)) continue;
        // emplace does not overwrite, so a second offer of a kind throws even when that offer is
        // closed.
        if (!isOpen.emplace(offer.Enum<BonusKind>("kind"), offer.Int("disp_flg") == 1).second) {
            throw ArgumentError("two offers are of one kind");
        }
    }
    // operator[] gives false for a kind that no offer named.
    return {
        .IsValidRecovery = isOpen[BonusKind::Stamina],
        .IsValidPromoteReward = isOpen[BonusKind::Reward],
        .IsValidFreePlay = isOpen[BonusKind::FreePlay],
    };
}

}  // namespace

Reply<AdvertiseServiceStatus> CheckVideoTerm(const SerializableGuid& session) {
    return Ask<AdvertiseServiceStatus>("video.CheckVideoTerm", {{"target_data", session.ToOptionalString()}},
                                       ReadOffers);
}

Reply<std::optional<AdvertiseSource>> GetAdList(AdvertiseMode mode) {
    return Ask<std::optional<AdvertiseSource>>("video.GetAdList", {{"ad_kind", mode}}, [mode](Parser result) {
        // The mode is the one asked for, not one from the reply.
        return AdvertiseSource{mode, result.Text("ad_identifier"), result.Text("ad_url")};
    });
}

Reply<int> GetRecoveryStaminaBonus() {
    return Ask<int>(kGetBonus, Claim(BonusKind::Stamina, ""), Int("recovery_stamina"));
}

Reply<> GetRewardsBonus(const SerializableGuid& session) {
    return Send(kGetBonus, Claim(BonusKind::Reward, session.ToOptionalString()));
}

Reply<SerializableGuid> GetFreePlayBonus(const std::string& fumen) {
    return Ask<SerializableGuid>(kGetBonus, Claim(BonusKind::FreePlay, fumen), Guid("recital_id"));
}

Reply<VideoAddress> GetVideoURL(int /*id*/) {
    return Ask<VideoAddress>("video.GetVideoURL", {{"video_id", "samples"}}, [](Parser result) {
        return VideoAddress{result.Text("signedManifesto"), result.Text("token")};
    });
}

}  // namespace Zentile::GameRequest::Video
